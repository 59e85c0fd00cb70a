/*
 * Answers two hosts inside the program, set up by a startup task at program start. Catalogue
 * requests get an empty bundle list and other content requests a 404.
 */
#include "online/platform/LocalHosts.h"
#include "common/bundles/Hosts.h"
#include "core/Engine.h"
#include "engine/base/StartupTask.h"
#include "engine/io/LocalAnswers.h"
#include "engine/text/Date.h"

namespace {

const StartupTask openHosts(StartupTask::ProgramStart, &LocalHosts::Open);

HttpResponse AnswerAsContentNetwork(const LocalRequest& request) {
    if (!request.address.ends_with("_catalogue")) return {.code = 404};
    return {.code = 200, .body = R"({"m_bundleInfo":[]})"};
}

HttpResponse AnswerAsTimeHost(const LocalRequest&) {
    // The time travels in the DATE header, in HTTP date form; the body stays empty.
    return {.code = 200, .headers = {{"DATE", ToText(DateTime::UtcNow(), DateForms::http)}}};
}

}

void LocalHosts::Open() {
    AnswerLocally(Hosts::localContentNetwork, &AnswerAsContentNetwork);
    AnswerLocally(Hosts::localTimeHost, &AnswerAsTimeHost);
}
