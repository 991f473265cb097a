#pragma once

#include "reader/BookController.h"

// The controls of the book screen.
class BookControllerExtended : public BookController {
public:
    void Describe(Fields& fields) override;

    void OnPresenterScreenLoaded();

protected:
    void OnDisable() override;
};
