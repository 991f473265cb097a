#pragma once

#include "scene/Component.h"

// Remembers unpacked books and archives that can't be deleted at once, and deletes them at the next start.
class BookRemainsController : public Component {
public:
    static inline Ref<BookRemainsController> Instance;

    // What doesn't exist is not listed.
    static void AddNewBookFolderRemain(const std::string& folder);
    static void AddNewBookFileRemain(const std::string& file);

    static void DeleteAllBookRemains();

protected:
    void OnStart() override;
};
