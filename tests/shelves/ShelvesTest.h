#pragma once

#include "data_model/catalogue/Book.h"
#include "screens/models/library/ShelfBook.h"
#include "session/DemoTest.h"

class IDatabaseRemote;

// The demo's catalogue and people. Levels have the ids 801 to 809; 201 is the tag of new books.
class ShelvesTest : public DemoTest {
protected:
    ShelvesTest();

    // From now on the service answers `call` with these rows, and the table has them.
    void Serve(IDatabaseRemote& table, const std::string& call, const std::string& rows);

    static Record<Model::Book> ReadBook(const std::string& json);
    static std::shared_ptr<UIModel> Run(const std::string& query);
    static std::string GetIds(const UIModel& shelf);        // "11 12", in its order
    static std::string GetSortedIds(const UIModel& shelf);  // for one in random order
    static const ScreenModel::ShelfBook& GetTile(const UIModel& shelf, const std::string& id);
};
