#pragma once
#include "core/Engine.h"

// Fetches the files of the cross-promotion. Each grows in a folder apart, and takes its place in the cache only when it
// is whole and fit for use. KVXPromo owns it; the downloads end with it.
class KVXPDownloadManager : public Tracked {
public:
    static constexpr std::string_view INCOMING_FOLDER = "grid_incoming";

    struct Download {
        std::string address, destination;                   // the path of a file, whose name tells it from the others
        std::function<bool(const std::string& path)> isFit; // may be empty
        std::function<void(bool succeeded)> onEnd;
    };

    explicit KVXPDownloadManager(std::string_view persistentDataPath);

    // Dropped without an answer while that file is on its way already.
    void StartDownload(Download download);
    bool HasPendingDownloads() const { return !m_currentlyDownloading.empty(); }

private:
    Routine Run(std::string name, Download download);
    RoutineOf<bool> Receive(std::string address, std::string path);

    std::string m_incomingFolder;
    std::set<std::string> m_currentlyDownloading;
};
