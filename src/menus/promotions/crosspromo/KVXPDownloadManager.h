#pragma once
#include "core/Engine.h"

// Downloads the files of the cross-promotion. A file is moved into the cache only when it is complete.
class KVXPDownloadManager : public Tracked {
public:
    static constexpr std::string_view INCOMING_FOLDER = "grid_incoming";

    struct Download {
        // `destination` is a path. Its file name must be unique, because all downloads are first written to the same
        // folder.
        std::string address, destination;
        std::function<bool(const std::string& path)> isFit; // optional; returns false if the file must not be kept
        std::function<void(bool succeeded)> onEnd;
    };

    explicit KVXPDownloadManager(std::string_view persistentDataPath);

    // If the same file is already being downloaded, ignores the request and never calls its onEnd.
    void StartDownload(Download download);
    bool HasPendingDownloads() const { return !m_currentlyDownloading.empty(); }

private:
    Routine Run(std::string name, Download download);
    RoutineOf<bool> Receive(std::string address, std::string path);

    std::string m_incomingFolder;
    std::set<std::string> m_currentlyDownloading;
};
