#pragma once

// The card that invites a grown-up to add a child. Once closed, it stays away for a day.
namespace NoChildrenCard {

bool IsDue();  // for the active user
void RememberClosing();

}  // namespace NoChildrenCard
