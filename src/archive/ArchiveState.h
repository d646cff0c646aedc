// What the files of ArchiveUtil share: how far the copy on the server may be trusted.
#pragma once

namespace Vantorel {

struct ArchiveState {
    bool modified = false;  ///< saved here, not uploaded yet
    /// Somebody is logged in, and the copy on the server is dealt with: taken, equal, chosen against, or not there. Before that an upload
    /// could destroy an account's progress.
    bool mayUpload = false;
    int login = 0;  ///< counts logins: an answer to an earlier one is void
    /// What the login asked for. Nobody tells when a question is lost: it is asked again once there is a newer save.
    enum class Query { None, Compare, Reload } openQuery = Query::None;
    bool hasSavedSinceQuery = false;
};

extern ArchiveState archiveState;

}  // namespace Vantorel
