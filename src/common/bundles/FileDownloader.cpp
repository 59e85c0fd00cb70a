/*
 * Fetches a small text over HTTP in a routine and can fall back on a stored copy. The constructor
 * starts Download, which waits for a suitable moment, awaits Fetch and leaves either a text or a
 * failure in m_text. SaveLocalCopy and ReadLocalCopy share one layout and one checksum, so a
 * change to one needs the same change in the other.
 */
#include "common/bundles/FileDownloader.h"
#include "common/AppModes.h"
#include "common/VersionIdentifiers.h"
#include "common/bundles/Hosts.h"
#include "common/saves/PropertyStore.h"
#include "core/QVCRC32.h"
#include "core/files/ResourceUtils.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/HttpRequest.h"
#include "engine/text/Strings.h"

namespace {

constexpr double timeoutSeconds = 5;
constexpr std::int64_t longestFile = 64 << 10;

// Separates the text from its checksum in the stored copy of a downloaded file.
constexpr std::string_view checksumMark = "FileIdentifier:";
// Part of every checksum. If you change it, the game no longer finds its stored copies.
constexpr std::string_view fileFlavour = "Samphir";

// With one argument, this gives the file name for an address. With two, it ties a text to its
// address, so a copy stored for another address does not pass.
std::string Checksum(std::string_view before, std::string_view after = {}) {
    return ToText(QVCRC32::Generate(fmt::format("{}{}{}", before, fileFlavour, after), QVCRC32::Case::AsIs));
}

std::string LocalCopyPath(std::string_view address) {
    return ResourceUtils::CombinePaths(Folders::Data(), Checksum(address));
}

void SaveLocalCopy(std::string_view address, std::string_view text) {
    // The checksum goes behind the mark before everything is turned into hexadecimal digits, so
    // the mark is not readable in the stored file.
    const std::string digits = Crypto::ToHex(fmt::format("{}{}{}", text, checksumMark, Checksum(text, address)));
    if (const Result<> written = Files::Write(LocalCopyPath(address), ToUpper(digits)); !written)
        QVOutput::LogError(written.error());
}

// Returns an empty string if the text is not hexadecimal.
std::string FromHex(std::string_view digits) {
    std::string bytes;
    // Two digits make one byte: "4A6F" gives 0x4A, then 0x6F.
    for (std::size_t i = 0; i < digits.size(); i += 2) {
        const std::optional<std::uint64_t> byte = ParseHex(digits.substr(i, 2));
        if (!byte) return {};
        bytes += char(*byte);
    }
    return bytes;
}

Result<std::string> ReadLocalCopy(std::string_view address) {
    const std::string path = LocalCopyPath(address);
    const Result<std::string> digits = Files::Read(path);
    if (!digits) return Failure("Couldn't find file on local device: " + path);
    // Digits that FromHex rejects arrive here as an empty string and fail the count of parts
    // below.
    const std::vector<std::string> parts = Split(FromHex(*digits), checksumMark);
    if (parts.size() != 2) return Failure("Couldn't find CRC of local file.");
    if (parts[1] != Checksum(parts[0], address)) return Failure("Wrong CRC of local file.");
    return parts[0];
}

RoutineOf<Result<std::string>> Fetch(std::string address) {
    // The parameter prevents caches between the game and the server from answering with an old copy.
    const HttpRequest request =
        HttpRequest::Get(fmt::format("{}?random={}", address, DateTime::UtcNow().Ticks()), {.maxBytes = longestFile});
    const double deadline = Clock::Time() + timeoutSeconds;
    co_await Until([&] { return request.Done() || Clock::Time() > deadline; });
    // The wait also ends at the deadline, so the request must be asked again whether it is done.
    if (!request.Done()) co_return Failure("FileDownloader timed out");
    if (request.Response().Failed()) co_return Failure(request.Response().error);
    co_return std::string(request.Response().Text());
}

}

std::string FileDownloader::GetUrl(Files file) {
    const Setting<std::string>* const addresses[] = {&Hosts::timeHost};
    // The enumerator is the index, so a new value in Files needs its address at the same position.
    return (*addresses[int(file)])();
}

std::string FileDownloader::GetCdnAssetBundlesURL() {
    return ResourceUtils::CombinePaths(Hosts::contentNetwork(),
                                       fmt::format("releases/releases_{}/assetBundles/", VersionIdentifiers::Version));
}

FileDownloader::FileDownloader(Files file, bool keepAndUseLocalCopy)
    : m_loading(StartRoutine(*this, Download(GetUrl(file), keepAndUseLocalCopy))) {}

Routine FileDownloader::Download(std::string address, bool keepAndUseLocalCopy) {
    co_await Until(&PropertyStore::IsSaveGameLoaded);
    co_await Until([] { return AppModes::GetNextMode() != AppMode::Game && AppModes::GetMode() != AppMode::Game; });
    // Fetch adds its changing parameter to its own request only. The address here stays the same
    // between sessions, so a later download finds the stored copy.
    m_text = co_await Fetch(address);
    if (!keepAndUseLocalCopy) co_return;
    if (m_text) SaveLocalCopy(address, *m_text);
    else m_text = ReadLocalCopy(address);
}
