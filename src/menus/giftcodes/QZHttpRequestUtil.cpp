#include "menus/giftcodes/QZHttpRequestUtil.h"

#include "common/saves/PropertyStore.h"
#include "core/json/JSONRecord.h"
#include "core/json/JSONSerializer.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/base/StartupTask.h"
#include "engine/io/LocalAnswers.h"
#include "engine/io/Urls.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "services/platform/PublisherSdk.h"
#include "services/platform/ServiceSettings.h"

#include <fmt/ranges.h>

namespace {

using Request = GiftCodeActivityToJsonClass;

constexpr int attempts = 3, timeoutSeconds = 10, secondsBetweenAttempts = 3;
constexpr std::string_view unansweredProperty = "Unanswered Gift Codes";
constexpr std::int64_t longestReply = 16 << 10;

const StartupTask openService(StartupTask::ProgramStart, [] {
    AnswerLocally(QZHttpRequestUtil::localService, [](const LocalRequest&) {
        return HttpResponse{.code = 200, .body = R"({"code":1,"data":"","message":"unknown code"})"};
    });
});

// Returns the text of the reply, or an empty text if the request fails.
RoutineOf<std::string> Post(std::string path, std::string body) {
    const std::string address = QZHttpRequestUtil::ServerUrl() + path;
    if (!Urls::IsPrivate(address)) {
        QVOutput::LogWarning("The gift service has no https address.");
        co_await NextFrame();
        co_return "";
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
        // Try again only if no answer has arrived. The code is then 0.
        if (response.code != 0) co_return response.code == 200 ? std::string(response.Text()) : "";
    }
    co_return "";
}

void Answer(const QZHttpRequestUtil::Reply& callback, const std::string& text) {
    const auto reply = GiftCodeActivityCallbackClass::Read(text);
    callback(reply && reply->IsAccepted(), reply ? text : "");
}

Routine QzRequestHttpApi(QZHttpRequestUtil::Reply callback, std::string path, std::string body) {
    Answer(callback, co_await Post(std::move(path), std::move(body)));
}

// Reads the unanswered requests from the save, where they are JSON texts separated by tabs.
std::vector<Request> Unanswered() {
    std::vector<Request> requests;
    const std::string saved = PropertyStore::GetActiveProperties().GetString(unansweredProperty);
    for (const std::string& json : Split(saved, '\t', EmptyParts::Drop))
        if (auto request = JSONRecord::Read<Request>(json)) requests.push_back(*std::move(request));
    return requests;
}

void StoreUnanswered(const std::vector<Request>& requests) {
    std::vector<std::string> texts;
    for (const Request& request : requests) texts.push_back(JSONRecord::Write(request));
    if (texts.empty()) PropertyStore::Remove(unansweredProperty);
    else PropertyStore::Store(unansweredProperty, fmt::to_string(fmt::join(texts, "\t")));
}

bool IsSame(const Request& a, const Request& b) { return a.gift_code == b.gift_code && a.cp_open_id == b.cp_open_id; }

// Returns the saved request for this gift code if it was never answered. Otherwise, makes and saves a new request.
Request NoteRequest(std::string giftCode) {
    Request request{.cp_open_id = PublisherSdk::OpenId(),
                    .gift_code = std::move(giftCode),
                    .app_id = ParseNumber<int>(PublisherSdk::AppId()).value_or(0),
                    .platform_id = ParseNumber<int>(PublisherSdk::PlatformId()).value_or(0),
                    .event_time_client = QelboCenterFun::GetTimestamp()};
    std::vector<Request> requests = Unanswered();
    // Repeat an unanswered request unchanged: the service may have used up the code, and would refuse a new request.
    for (const Request& earlier : requests)
        if (IsSame(earlier, request)) return earlier;
    requests.push_back(request);
    StoreUnanswered(requests);
    return request;
}

// Sends the request to the gift service, and passes the reply to the callback, which gives the player the gift.
Routine Verify(Request request, QZHttpRequestUtil::Reply callback) {
    co_await PropertyStore::QuietSaveToFile(); // save the request first, because sending it uses up the gift code
    Request body = request;
    body.signature = QelboCenterFun::Sign(JSONRecord::Write(request), PublisherSdk::AppKey());
    const std::string text = co_await Post(std::string(QZHttpRequestUtil::verify_new), JSONRecord::Write(body));
    if (GiftCodeActivityCallbackClass::Read(text)) {
        std::vector<Request> requests = Unanswered();
        // Remove the answered request before the callback gives the player the gift. The next save then contains both
        // changes, so that the gift can't be lost or given twice.
        std::erase_if(requests, [&](const Request& other) { return IsSame(other, request); });
        StoreUnanswered(requests);
        PropertyStore::SaveDelayed();
    }
    Answer(callback, text);
}

}

const std::string& QZHttpRequestUtil::ServerUrl() { return ServiceSettings::giftService(); }

void QZHttpRequestUtil::RequestGiftCodeVerifyNew(std::string giftCode, Reply callback) {
    QVCoroutine::Start(Verify(NoteRequest(std::move(giftCode)), callback));
}

std::vector<std::string> QZHttpRequestUtil::UnansweredGiftCodes() {
    std::vector<std::string> codes;
    for (const Request& request : Unanswered())
        if (request.cp_open_id == PublisherSdk::OpenId()) codes.push_back(request.gift_code);
    return codes;
}

void QZHttpRequestUtil::RequestHttpPost(Reply callback, std::string_view path, std::string body) {
    QVCoroutine::Start(QzRequestHttpApi(callback, std::string(path), std::move(body)));
}

GiftCodeActivityCallbackClassList QZHttpRequestUtil::GetGiftCodeActivityReward(std::string_view json,
                                                                               std::string_view key) {
    const JSONTree<JSONHashtable> object = JSONSerializer::DecodeObject(json);
    std::string list;
    Quovell::EncodeNode(object ? object->Get(key) : nullptr, list);
    return GiftCodeActivityRewardClass::ReadList(list);
}
