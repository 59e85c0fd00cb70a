/*
 * Turns an address into an open bundle in small steps, one call of Update() per frame, until
 * Finish() stores the outcome. A file is read in the background. A network address is looked up
 * first among the refused bundles, then in the cache, and is downloaded only after that. These
 * paths open their bytes through OpenChecked(), so the checksum is compared before anything is
 * decoded.
 */
#include "engine/assets/BundleRequest.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/Downloads.h"
#include "engine/base/Clock.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Urls.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr int ok = 200, firstRedirect = 300, noAnswer = 0;
constexpr int leastFrames = 2;
// 128 << 20 is 134,217,728 bytes.
constexpr std::int64_t longestDownload = 128 << 20; // in bytes

// Remembers downloaded bundles that the game can't use. A new request for such a bundle fails without a download,
// because many callers repeat a failed request every minute.
struct Refused {
    // For each refused bundle: its path in the cache, and the reason.
    std::map<std::string, std::string> reasons;
};

}

BundleRequest::BundleRequest(std::string address, BundleVersion version, std::uint32_t checksum, Source source)
    : m_address(std::move(address)), m_version(version), m_checksum(checksum),
      m_fromNetwork(source == Source::Network || Urls::IsWeb(m_address)), m_startFrame(Clock::Frame()) {
    World::During(Stage::Answers, Bind<&BundleRequest::Update>(this));
}

float BundleRequest::Progress() const {
    if (m_done) return 1;
    return m_download ? m_download->Progress() : 0;
}

void BundleRequest::Update() {
    // A request made in frame 10 does nothing in frames 10 and 11 and begins its work in frame 12.
    if (m_done || Clock::Frame() - m_startFrame < leastFrames) return;
    if (!m_fromNetwork) ReadFile();
    else if (!m_download) ReadCacheOrDownload();
    else if (m_download->Done()) TakeDownload();
}

void BundleRequest::ReadFile() {
    // The lambda owns a copy of the path, so the background work doesn't depend on the request's
    // own strings.
    if (!m_reading) m_reading.emplace([path = std::string(Urls::FilePath(m_address))] { return Files::Read(path); });
    if (!m_reading->Done()) return;
    Result<std::string> bytes = m_reading->Take();
    if (bytes) Finish(ok, OpenChecked(std::move(*bytes)));
    else Finish(noAnswer, Failure(bytes.error()));
}

void BundleRequest::ReadCacheOrDownload() {
    const std::string file = BundleCache::FileOf(m_address, m_version);
    const auto& refused = Shared<Refused>().reasons;
    // Reported with code 200 although there is no bundle, so callers must look at Bundle() or
    // Error() and not at the code alone.
    if (const auto reason = refused.find(file); reason != refused.end()) return Finish(ok, Failure(reason->second));
    // A cached file that can't be opened is no failure: control falls through to the download.
    if (std::optional<std::string> bytes = m_version.IsKnown() ? BundleCache::Read(file) : std::nullopt) {
        if (const Result<Ref<AssetBundle>> bundle = OpenChecked(std::move(*bytes))) {
            BundleCache::NoteUse(file, *bundle);
            return Finish(ok, bundle);
        }
    }
    m_download = HttpRequest::Get(m_address, {.maxBytes = longestDownload});
}

void BundleRequest::TakeDownload() {
    const HttpResponse& response = m_download->Response();
    if (response.Failed()) return Finish(response.code, Failure(response.error));
    if (response.code >= firstRedirect)
        return Finish(response.code, Failure(fmt::format("The server answered with {}", response.code)));

    // Opens a copy of the body, because the bytes are needed again below for the cache.
    Finish(response.code, OpenChecked(response.body));
    std::string bytes = m_download->TakeBody();
    if (!m_version.IsKnown()) return;
    const std::string file = BundleCache::FileOf(m_address, m_version);
    // A bundle is refused for later requests only if its bytes arrived intact and can be decoded.
    // After a damaged transfer, a new request downloads again.
    if (m_bundle) BundleCache::Write(file, std::move(bytes), m_bundle);
    else if (HasRightChecksum(bytes) && DecodeBundle(bytes)) Shared<Refused>().reasons[file] = m_error;
}

bool BundleRequest::HasRightChecksum(std::string_view bytes) const {
    return m_checksum == 0 || Crypto::Crc32(bytes) == m_checksum;
}

Result<Ref<AssetBundle>> BundleRequest::OpenChecked(std::string bytes) const {
    if (!HasRightChecksum(bytes)) return Failure("The bundle's checksum is wrong");
    return m_fromNetwork ? Downloads::Open(std::move(bytes)) : AssetBundle::Open(std::move(bytes));
}

void BundleRequest::Finish(int responseCode, Result<Ref<AssetBundle>> bundle) {
    m_done = true;
    m_responseCode = responseCode;
    if (bundle) m_bundle = *bundle;
    else m_error = bundle.error();
}

}
