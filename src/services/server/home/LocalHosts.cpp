#include "services/server/home/LocalHosts.h"
#include "common/VersionIdentifiers.h"
#include "common/bundles/Hosts.h"
#include "core/Engine.h"
#include "engine/base/StartupTask.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/LocalAnswers.h"
#include "engine/io/Paths.h"
#include "engine/text/Date.h"
#include "engine/text/Strings.h"
#include "services/server/home/HomeServer.h"

namespace {

const StartupTask openHosts(StartupTask::ProgramStart, &LocalHosts::Open);

// Simulates the download server for asset bundles. Returns files from the local folder in which the content builder has
// put the bundles.
HttpResponse AnswerAsContentNetwork(const LocalRequest& request) {
    const std::string release =
        fmt::format("{}releases/releases_{}/", Hosts::localContentNetwork, VersionIdentifiers::Version);
    if (!request.address.starts_with(release)) return {.code = 404};
    const std::string path = request.address.substr(release.size());
    if (!std::ranges::all_of(Split(path, '/'), &Paths::IsPlainName)) return {.code = 404};
    Result<std::string> bytes = Files::Read(Paths::Join(Folders::Package() + "-release", path));
    if (!bytes) return {.code = 404};
    return {.code = 200, .body = *std::move(bytes)};
}

// Simulates a time server with the device's time. Fails if there is an external game server: only that server or a real
// time host may then set the clock.
HttpResponse AnswerAsTimeHost(const LocalRequest&) {
    if (!HomeServer::IsAlone()) return {.code = 503};
    return {.code = 200, .headers = {{"DATE", ToText(DateTime::UtcNow(), DateForms::http)}}};
}

}

void LocalHosts::Open() {
    AnswerLocally(Hosts::localContentNetwork, &AnswerAsContentNetwork);
    AnswerLocally(Hosts::localTimeHost, &AnswerAsTimeHost);
}
