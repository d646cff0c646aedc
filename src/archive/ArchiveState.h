// What the files of ArchiveUtil share: how far the copy on the server may be trusted.
#pragma once

namespace Vantorel {

struct ArchiveState {
    bool modified = false;  ///< saved here, not uploaded yet
    /// Somebody is logged in, and the copy on the server is dealt with: taken, equal, chosen against, or not there. Before that an upload
    /// could destroy an account's progress.
    bool mayUpload = false;
    bool isQueryRunning = false;
    /// What the login asked for, to be asked again when it failed.
    enum class Query { None, Compare, Reload } openQuery = Query::None;
};

extern ArchiveState archiveState;

}  // namespace Vantorel
