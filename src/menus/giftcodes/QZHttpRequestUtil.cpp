#include "menus/giftcodes/QZHttpRequestUtil.h"
#include "core/json/JSONRecord.h"
#include "core/json/JSONSerializer.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/base/StartupTask.h"
#include "engine/io/LocalAnswers.h"
#include "engine/io/Urls.h"
#include "engine/text/Numbers.h"
#include "services/platform/PublisherSdk.h"
#include "services/platform/ServiceSettings.h"

namespace {

constexpr int attempts = 3, timeoutSeconds = 10, secondsBetweenAttempts = 3;
constexpr std::int64_t longestReply = 16 << 10;

const StartupTask openService(StartupTask::ProgramStart, [] {
    AnswerLocally(QZHttpRequestUtil::localService, [](const LocalRequest&) {
        return HttpResponse{.code = 200, .body = R"({"code":1,"data":"","message":"unknown code"})"};
    });
});

// Posts to the gift service, and calls `callback` after each attempt. Tries up to three times if no answer arrives.
Routine QzRequestHttpApi(QZHttpRequestUtil::Reply callback, std::string path, std::string body) {
    const std::string address = QZHttpRequestUtil::ServerUrl() + path;
    if (!Urls::IsPrivate(address)) {
        QVOutput::LogWarning("The gift service has no https address.");
        co_await NextFrame();
        co_return callback(false, "");
    }
    for (int attempt = 0; attempt < attempts; ++attempt) {
        if (attempt > 0) co_await RealSeconds(secondsBetweenAttempts);
        const HttpRequest request = HttpRequest::Post(address, body,
                                                      {.headers = {{"Content-Type", "application/json"}},
                                                       .timeoutSeconds = timeoutSeconds,
                                                       .maxBytes = longestReply});
        co_await request;
        const HttpResponse& response = request.Response();
        PublisherSdk::DebugLog(fmt::format("POST {}: {}", path, response.code));
        const std::string text = response.code == 200 ? std::string(response.Text()) : "";
        const auto reply = GiftCodeActivityCallbackClass::Read(text);
        callback(reply && reply->IsAccepted(), reply ? text : "");
        if (response.code != 0) co_return; // the code is 0 if no answer has arrived
    }
}

}

const std::string& QZHttpRequestUtil::ServerUrl() { return ServiceSettings::giftService(); }

Ref<Running> QZHttpRequestUtil::RequestGiftCodeVerifyNew(std::string giftCode, Reply callback) {
    GiftCodeActivityToJsonClass request{.cp_open_id = PublisherSdk::OpenId(),
                                        .gift_code = std::move(giftCode),
                                        .app_id = ParseNumber<int>(PublisherSdk::AppId()).value_or(0),
                                        .platform_id = ParseNumber<int>(PublisherSdk::PlatformId()).value_or(0),
                                        .event_time_client = QelboCenterFun::GetTimestamp()};
    request.signature = QelboCenterFun::Sign(JSONRecord::Write(request), PublisherSdk::AppKey());
    return RequestHttpPost(callback, verify_new, JSONRecord::Write(request));
}

Ref<Running> QZHttpRequestUtil::RequestHttpPost(Reply callback, std::string_view path, std::string body) {
    return QVCoroutine::Start(QzRequestHttpApi(callback, std::string(path), std::move(body)));
}

GiftCodeActivityCallbackClassList QZHttpRequestUtil::GetGiftCodeActivityReward(std::string_view json,
                                                                               std::string_view key) {
    const JSONTree<JSONHashtable> object = JSONSerializer::DecodeObject(json);
    std::string list;
    Quovell::EncodeNode(object ? object->Get(key) : nullptr, list);
    return GiftCodeActivityRewardClass::ReadList(list);
}
