/*
 * Serves what is laid out for one reader: hidden books, comprehension tests and the books that
 * adults assign. The lists are read from the store, where a list that was never written is null
 * and goes out as an empty array. Assigning and withdrawing share ForEachBook, which checks the
 * caller, the children and the books and leaves the actual change to the function it is given. A
 * new assignment also notifies the child.
 */
#include <algorithm>

#include "api/Notifications.h"
#include "api/Progress.h"
#include "api/Routes.h"
#include "store/Time.h"

namespace {

constexpr std::int64_t assignmentLife = 14 * Time::day;

// Lists that belong to one user, who may be the account itself.
int UserOf(const Call& call, Store& store) {
    // A text that isn't a number becomes 0 here and has to pass the check below like any other id.
    const int user = std::atoi(call.query.at("userId").c_str());
    if (!store.IsInCareOf(user, call.account)) throw Refusal(403, "not this account's user");
    return user;
}

Answer ListHiddenBooks(Store& store, const Call& call) {
    const Json& hidden = store.Of(UserOf(call, store), "hiddenBooks");
    return Result({{"bookIds", hidden.is_null() ? Json::array() : hidden}});
}

Answer ListTests(Store& store, const Call& call) {
    const Json& tests = store.Of(call.Number("child"), "tests");
    return Result({{"tests", tests.is_null() ? Json::array() : tests}});
}

Answer TakeTest(Store& store, const Call& call) {
    // The first test with this id gets the results, which replace earlier ones. A child without
    // tests has nothing to loop over and ends at the 404.
    for (Json& test : store.Of(call.Number("child"), "tests")) {
        if (test["testId"] != call.body["testId"]) continue;
        test["results"] = call.body["results"];
        // Keeps date and time to the second and puts a blank for the T: 2031-05-04T17:40:00
        // becomes 2031-05-04 17:40:00.
        test["timeOfCompletion"] = Time::ToText(Time::Now()).substr(0, 19).replace(10, 1, " ");
        return Result(nullptr);
    }
    throw Refusal(404, "no such test");
}

// An adult's assignment that is still open stays as it is.
void Assign(Store& store, int adult, int child, const Json& book, Json& assignments) {
    // Open means from this adult and with the deadline still ahead, so another adult can assign
    // the same book beside it. The ids in an assignment are texts, hence the conversion.
    const auto isOpen = [&](const Json& one) {
        return one["teacherId"] == std::to_string(adult) && Time::Parse(one["expiresAt"]) > Time::Now();
    };
    // Leaving here also keeps the child from being notified twice.
    if (std::ranges::any_of(assignments, isOpen)) return;
    // A book's numeric id 12 becomes the text "12", which both the assignment and the link use.
    const std::string id = book["id"].dump(), deadline = Time::ToText(Time::Now() + assignmentLife);
    assignments.push_back({{"bookId", id},
                           {"userId", std::to_string(child)},
                           {"teacherId", std::to_string(adult)},
                           {"isCompletedUntilExpire", false},
                           {"expiresAt", deadline},
                           {"createdAt", Time::ToText(Time::Now())}});
    Notify(store, child,
           {{"from", store.User(adult).value("name", "")},
            {"link", "book://" + id + "?exp=" + Time::DayOf(deadline)},
            {"message", Message("assigned", book["title"])}});
}

// Calls `change` with each child's record of each book.
template <class Change>
Answer ForEachBook(Store& store, const Library& library, const Call& call, Change change) {
    if (store.User(call.account)["type"] == "child") throw Refusal(403, "only adults assign books");
    for (const int child : call.body["userIds"]) {
        if (!store.IsInCareOf(child, call.account)) throw Refusal(403, "not this account's child");
        for (const int id : call.body["bookIds"]) {
            if (!library.FindBook(id)) throw Refusal(404, "no such book");
            // The Progress object is gone at the end of this line, so the reference has to lead to
            // the record in the store and not into that object.
            Json& data = Progress(store, library, child).BookData(std::to_string(id));
            change(data, child, *library.FindBook(id));
            // Worked out anew after each change, so the flag can't differ from the list: true
            // after an assignment, false once the list is emptied.
            data["assignedByTeachers"] = !data["assignedBooks"].empty();
        }
    }
    return Result(nullptr);
}

}  // namespace

void AddAssignments(Router& router, Store& store, const Library& library) {
    router.Add("GET mobile/books/blacklist userId", Caller::account,
               [&](const Call& call) { return ListHiddenBooks(store, call); });
    router.Add("GET mobile/books/{user}/specials userId", Caller::account, [&](const Call& call) {
        // Called for its check alone. An account that may ask gets an empty list.
        UserOf(call, store);
        return Result(Json::array());
    });

    router.Add("GET mobile/child/{child}/comprehensionTests", Caller::carer,
               [&](const Call& call) { return ListTests(store, call); });
    router.Add(
        "POST mobile/child/{child}/comprehensionTests", Caller::carer,
        [&](const Call& call) { return TakeTest(store, call); }, "ComprehensionTest");

    router.Add(
        "POST admin/users/assignBooks schoolId?", Caller::account,
        [&](const Call& call) {
            return ForEachBook(store, library, call, [&](Json& data, int child, const Json& book) {
                Assign(store, call.account, child, book, data["assignedBooks"]);
            });
        },
        "BookAssignment");
    router.Add(
        "DELETE admin/users/assignBooks schoolId?", Caller::account,
        [&](const Call& call) {
            // Empties the list whoever assigned the book, and sends the child no notification.
            return ForEachBook(store, library, call,
                               [](Json& data, int, const Json&) { data["assignedBooks"] = Json::array(); });
        },
        "BookAssignment");
}
