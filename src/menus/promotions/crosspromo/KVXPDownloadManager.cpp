#include "menus/promotions/crosspromo/KVXPDownloadManager.h"
#include "engine/io/FileWriter.h"
#include "engine/io/Files.h"
#include "engine/io/HttpRequest.h"
#include "engine/io/Paths.h"
#include "menus/promotions/crosspromo/KVXPromo.h"

namespace {

// Size in bytes. A reply of at most this size is a message from the server, not the requested file.
constexpr std::int64_t longestMessage = 1024;
constexpr std::int64_t longestFile = 16 << 20;

bool IsContent(const std::string& path) {
    if (Files::Size(path).value_or(0) > longestMessage) return true;
    KVXPromo::DebugLog("KVXPromoDownloadManager : Message from server: {0}", Files::ReadText(path).value_or(""));
    return false;
}

}

KVXPDownloadManager::KVXPDownloadManager(std::string_view persistentDataPath)
    : m_incomingFolder(Paths::Join(persistentDataPath, INCOMING_FOLDER)) {
    (void)Files::DeleteFolder(m_incomingFolder);
    (void)Files::CreateFolder(m_incomingFolder);
}

void KVXPDownloadManager::StartDownload(Download download) {
    const std::string name(Paths::FileName(download.destination));
    if (!m_currentlyDownloading.insert(name).second)
        return KVXPromo::DebugLog("KVXPromoDownloadManager : File {} already being downloaded", name);
    StartRoutine(*this, Run(name, std::move(download)));
}

Routine KVXPDownloadManager::Run(std::string name, Download download) {
    const std::string incoming = Paths::Join(m_incomingFolder, name);
    co_await NextFrame(); // onEnd must not be called before StartDownload has returned
    const bool arrived = co_await Receive(download.address, incoming);
    // Delete the old file after any reply, even if the reply is only a message and brings no new file.
    if (arrived) (void)Files::Delete(download.destination);
    const bool succeeded = arrived && IsContent(incoming) && (!download.isFit || download.isFit(incoming)) &&
                           Files::Move(incoming, download.destination);
    (void)Files::Delete(incoming);
    m_currentlyDownloading.erase(name);
    download.onEnd(succeeded);
}

RoutineOf<bool> KVXPDownloadManager::Receive(std::string address, std::string path) {
    Result<FileWriter> file = FileWriter::Open(path);
    if (!file) {
        KVXPromo::DebugLog("Failed to open a FileStream with error: {}", file.error());
        co_return false;
    }
    const auto write = [&file](std::string_view block) {
        const Result<> written = file->Write(block);
        if (!written) KVXPromo::DebugLog("Failed to write to a FileStream with error: {}", written.error());
        return written.has_value();
    };
    const HttpRequest request = HttpRequest::Get(std::move(address), {.maxBytes = longestFile, .onBlock = write});
    co_await request;
    if (!request.Response().Failed()) co_return file->Finish().has_value();
    KVXPromo::DebugLog("Asset bundle download error: {}", request.Response().error);
    co_return false;
}
