#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"

struct NotificationWrapper {
    std::string Title;
    std::string Body;
    DateTime DeliveryTime;  // on the local clock, in whatever zone that is by then

    void Describe(Fields& f) { f("title", Title)("body", Body)("deliveryTime", DeliveryTime); }
    bool operator==(const NotificationWrapper&) const = default;
};

// A desktop keeps no notifications for later, so they wait in the data folder until a timer runs
// `picture-books --remind`. Each has a file of its own: that run and the app never write over each other.
namespace PendingReminders {

constexpr int none = -1;

int Schedule(
    const NotificationWrapper& reminder);  // its id, never used before; `none` when it can't be stored
void Cancel(int id);
std::optional<NotificationWrapper> Get(int id);
std::map<int, NotificationWrapper> GetAll();

// Each is posted once. False when the desktop refused one, which then goes on waiting.
bool PostDue();

// The whole run of `picture-books --remind [--time ISO-DATE]`, given the words after the first. Returns its
// status.
int RunCommand(const std::vector<std::string>& options, std::string dataFolder);

}  // namespace PendingReminders
