#pragma once

// How a request to refresh a table ended.
enum class TableState { Local, Downloaded, ConnectionNeeded, LoadingOffline };

// Where a table stands between its file and the server.
enum class SyncState {
    LoadingOffline,  // its file has not been read yet
    Offline,         // holds what its file held
    NoData,
    DataNotSet,  // its first data waits for other tables
    UpdateCheckRequested,
    NeedsUpdate,
    UpdateRequested,
    WaitingForDependency,  // newer data waits for other tables
    UpToDate,
};
