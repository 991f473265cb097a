#pragma once

#include "data_model/catalogue/Book.h"
#include "library/order/OrderedView.h"
#include "screens/framework/UIModel.h"

namespace Query {

// In the order that is chosen on that screen; what compares equal stays as it was given.
Records<Model::Book> OrderResult(Records<Model::Book> books, OrderedView::ScreenType screenType);
UIModel::Items OrderResult(UIModel::Items tiles, OrderedView::ScreenType screenType);

// Every order is as likely, but when one book comes or goes, the others keep theirs.
Records<Model::Book> ShuffleBooks(Records<Model::Book> books);

// Of all books that the active user may see; 0 is no limit.
Records<Model::Book> RandomBooks(int limit);

}  // namespace Query
