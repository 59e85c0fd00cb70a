#include "engine/assets/BundleRequest.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/ContentLoader.h"
#include "engine/base/Clock.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Urls.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr int ok = 200, firstRedirect = 300, noAnswer = 0;
constexpr int leastFrames = 2;
constexpr std::int64_t longestDownload = 16 << 20; // it is opened within the frame

const Authored* FindUnknownComponent(const Authored& object) {
    if (const Authored* components = object.Find("components"))
        for (const Authored& component : components->items)
            if (!FindMakeable(component.name, Component::s_type)) return &component;
    if (const Authored* children = object.Find("children"))
        for (const Authored& child : children->items)
            if (const Authored* unknown = FindUnknownComponent(child)) return unknown;
    return nullptr;
}

// A download may have been built for another version of the program.
Result<> CheckClasses(const AssetBundle& bundle) {
    const auto unknown = [](std::string_view name) {
        return Failure(fmt::format("The bundle needs the unknown class \"{}\"", name));
    };
    for (const BundleEntry& entry : bundle.Entries()) {
        if (entry.kind <= BundleEntry::Kind::Part) {
            if (!FindMakeable(entry.className, Asset::s_type)) return unknown(entry.className);
            continue;
        }
        const Authored tree = DecodeBody(entry.body);
        if (const Authored* component = FindUnknownComponent(tree)) return unknown(component->name);
    }
    return {};
}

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
    if (m_done || Clock::Frame() - m_startFrame < leastFrames) return;
    if (!m_fromNetwork) ReadFile();
    else if (!m_download) ReadCacheOrDownload();
    else if (m_download->Done()) TakeDownload();
}

void BundleRequest::ReadFile() {
    Result<std::string> bytes = Files::Read(Urls::FilePath(m_address));
    if (bytes) Finish(ok, OpenChecked(std::move(*bytes)));
    else Finish(noAnswer, Failure(bytes.error()));
}

void BundleRequest::ReadCacheOrDownload() {
    const std::string file = BundleCache::FileOf(m_address, m_version);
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

    Finish(response.code, OpenChecked(response.body));
    std::string bytes = m_download->TakeBody();
    if (!m_bundle || !m_version.IsKnown()) return;
    BundleCache::Write(BundleCache::FileOf(m_address, m_version), std::move(bytes), m_bundle);
}

Result<Ref<AssetBundle>> BundleRequest::OpenChecked(std::string bytes) const {
    if (m_checksum != 0 && Crypto::Crc32(bytes) != m_checksum) return Failure("The bundle's checksum is wrong");
    const Result<Ref<AssetBundle>> bundle = AssetBundle::Open(std::move(bytes));
    if (!bundle || !m_fromNetwork) return bundle;
    const Result<> known = CheckClasses(**bundle);
    if (known) return bundle;
    (*bundle)->Unload();
    return Failure(known.error());
}

void BundleRequest::Finish(int responseCode, Result<Ref<AssetBundle>> bundle) {
    m_done = true;
    m_responseCode = responseCode;
    if (bundle) m_bundle = *bundle;
    else m_error = bundle.error();
}

}
