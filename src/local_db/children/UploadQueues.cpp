/*
 * Compiles the members of the sender table for two kinds of record.
 */
#include "local_db/kinds/DatabaseSenderTable.h"

template class DatabaseSenderTable<Model::BookReadingData>;
template class DatabaseSenderTable<Model::GamePlayResult>;
