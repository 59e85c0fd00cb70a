#pragma once
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleVersion.h"
#include "engine/io/HttpRequest.h"

namespace engine {

// Fetches and opens a bundle. Whoever asks owns the request; destroying it gives it up, but leaves a bundle that has
// arrived. It logs nothing, and is done in the second frame after its start at the earliest.
//
//     const BundleRequest request(address, version, checksum);
//     co_await request;
//     if (request.Bundle()) ...
class BundleRequest final : public Tracked {
public:
    enum class Source {
        Any,    // a file of the package, or a web address
        Network // for addresses that came from a server: anything but a web address fails
    };

    // A checksum of 0 is not checked.
    explicit BundleRequest(std::string address, BundleVersion version = {}, std::uint32_t checksum = 0,
                           Source source = Source::Any);

    bool Done() const { return m_done; }
    float Progress() const;
    const std::string& Error() const { return m_error; } // empty when there is none
    int ResponseCode() const { return m_responseCode; }  // 200 for files and from the cache, 0 without an answer
    const std::string& Address() const { return m_address; }
    Ref<AssetBundle> Bundle() const { return m_bundle; }

private:
    void Update();
    void ReadFile();
    void ReadCacheOrDownload();
    void TakeDownload();
    bool HasRightChecksum(std::string_view bytes) const;
    Result<Ref<AssetBundle>> OpenChecked(std::string bytes) const;
    void Finish(int responseCode, Result<Ref<AssetBundle>> bundle);

    const std::string m_address;
    const BundleVersion m_version;
    const std::uint32_t m_checksum;
    const bool m_fromNetwork;
    const int m_startFrame;

    std::optional<HttpRequest> m_download;
    bool m_done = false;
    int m_responseCode = 0;
    std::string m_error;
    Ref<AssetBundle> m_bundle;
};

}
