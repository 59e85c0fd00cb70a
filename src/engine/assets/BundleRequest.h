#pragma once
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleVersion.h"
#include "engine/base/BackgroundWork.h"
#include "engine/io/HttpRequest.h"

namespace engine {

// Reads or downloads a bundle, and opens it. Destroying the request cancels it, but doesn't close a bundle that is
// already open. Errors are not logged.
//
//     const BundleRequest request(address, version, checksum);
//     co_await request;
//     if (request.Bundle()) ...
class BundleRequest final : public Tracked {
public:
    enum class Source {
        Any,    // the address is a file of the package or a web address
        Network // accepts only web addresses; use this for addresses that a server has sent
    };

    // A checksum of 0 is not checked.
    explicit BundleRequest(std::string address, BundleVersion version = {}, std::uint32_t checksum = 0,
                           Source source = Source::Any);

    bool Done() const { return m_done; }
    float Progress() const;
    const std::string& Error() const { return m_error; } // empty if there is no error
    int ResponseCode() const { return m_responseCode; } // 200 for files and cached bundles, 0 if no server has answered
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

    std::optional<BackgroundWork<std::function<Result<std::string>()>>> m_reading;
    std::optional<HttpRequest> m_download;
    bool m_done = false;
    int m_responseCode = 0;
    std::string m_error;
    Ref<AssetBundle> m_bundle;
};

}
