#include "reader/controls/BookControllerExtended.h"

#include "reader/book/BookEx.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(BookControllerExtended);

void BookControllerExtended::Describe(Fields& fields) {
    BookController::Describe(fields);
    fields.Operation("OnPresenterScreenLoaded", &BookControllerExtended::OnPresenterScreenLoaded);
}

void BookControllerExtended::OnPresenterScreenLoaded() { BookEx::OnBookScreenLoaded(); }

void BookControllerExtended::OnDisable() {
    if (Book::Instance) Book::Instance->Reset();
}
