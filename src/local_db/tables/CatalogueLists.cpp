/*
 * Instantiates the table template for catalogue lists that need no class of their own. Each line
 * generates all members for its type, which therefore has to be complete, and may appear only once
 * in the whole program.
 */
#include "data_model/catalogue/Avatar.h"
#include "data_model/catalogue/BookPlaylists.h"
#include "data_model/catalogue/BookSeries.h"
#include "data_model/catalogue/Faq.h"
#include "data_model/catalogue/Popular.h"
#include "data_model/catalogue/Shelf.h"
#include "data_model/catalogue/Taxonomy.h"
#include "data_model/catalogue/UIText.h"
#include "data_model/catalogue/Whitelist.h"
#include "local_db/kinds/DatabaseTable.h"

template class DatabaseTable<Model::UIText>;
template class DatabaseTable<Model::Taxonomy>;
template class DatabaseTable<Model::Avatar>;
template class DatabaseTable<Model::Faq>;
template class DatabaseTable<Model::BookSeries>;
template class DatabaseTable<Model::BookPlaylists>;
template class DatabaseTable<Model::Shelf>;
template class DatabaseTable<Model::Popular>;
template class DatabaseTable<Model::Whitelist>;
