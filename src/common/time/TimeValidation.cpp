#include "common/time/TimeValidation.h"
#include "common/bundles/FileDownloader.h"
#include "common/bundles/Internet.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "engine/io/HttpRequest.h"
#include "engine/text/Strings.h"

REGISTER_TYPE(TimeValidation);

namespace {

const LogCategory<TimeValidation> logCategory;

// If the server's time differs from the device's clock by this much or less, the device's clock is used. It is more
// precise, because the server sends only whole seconds.
constexpr double maxTimeDifferenceServerDeviceSeconds = 5;
constexpr double pollingDelaySeconds = 10;
// If the device's clock has advanced by this much more than the game's clock, the device was asleep.
constexpr double longestGapSeconds = 30;

struct TrustedClock {
    void Set(DateTime time) {
        utc = time;
        countedUntil = Clock::RealTime();
        deviceLead = DateTime::UtcNow() - time;
    }
    void Count() {
        const double now = Clock::RealTime();
        utc += TimeSpan::FromTicks(std::int64_t((now - countedUntil) * TimeSpan::ticksPerSecond));
        countedUntil = now;
    }
    bool HasMissedTime() const { return (DateTime::UtcNow() - utc - deviceLead).TotalSeconds() > longestGapSeconds; }

    DateTime utc = DateTime::UtcNow();
    double countedUntil = Clock::RealTime();
    TimeSpan deviceLead; // how far the device's clock was ahead of `utc` when `utc` was set
    bool trusted = false;
    bool triedServer = false;
    std::string gameServer;
};

std::optional<DateTime> ParseDateHeader(std::string_view text) {
    if (text.contains("+0")) return ParseDate(ReplaceAll(text, "GMT", ""), DateForms::httpWithOffset);
    if (ToUpper(text).contains("GMT")) return ParseDate(text, DateForms::http);
    return ParseDate(text, {DateForms::general.pattern, DateKind::Local});
}

void TakeDateHeader(const HttpResponse& response) {
    const std::string header = response.Header("DATE").value_or("");
    if (header.empty()) return QVOutput::LogError("没有获取到key为DATE对应的Value值...");
    if (const std::optional<DateTime> time = TimeValidation::FormattingGMT(header))
        TimeValidation::SetTrustedTime(*time);
}

}

DateTime TimeValidation::GetCurrentTimeUtc() { return Shared<TrustedClock>().utc; }

bool TimeValidation::TrustedTime() { return Shared<TrustedClock>().trusted; }

void TimeValidation::SetTrustedTime(bool trusted) {
    if (std::exchange(Shared<TrustedClock>().trusted, trusted) != trusted)
        EventDispatch::GenerateEvent("TrustedTimeChanged");
}

void TimeValidation::SetTrustedTime(DateTime serverUtc) {
    const DateTime device = DateTime::UtcNow();
    const bool deviceIsRight = std::abs((device - serverUtc).TotalSeconds()) <= maxTimeDifferenceServerDeviceSeconds;
    Shared<TrustedClock>().Set(deviceIsRight ? device : serverUtc);
    SetTrustedTime(true);
}

DateTime TimeValidation::Believable(DateTime saved, DateTime latest, DateTime instead) {
    return TrustedTime() && saved > latest ? instead : saved;
}

bool TimeValidation::TriedNTPTime() { return Shared<TrustedClock>().triedServer; }

void TimeValidation::SetGameServer(std::string address) { Shared<TrustedClock>().gameServer = std::move(address); }

std::optional<DateTime> TimeValidation::FormattingGMT(std::string_view text) {
    if (const std::optional<DateTime> time = ParseDateHeader(text)) return time->ToUtc();
    QVOutput::Log("\"{}\" is no date", text);
    QVOutput::LogError("时间转换错误...");
    return {};
}

void TimeValidation::OnUpdate() {
    TrustedClock& clock = Shared<TrustedClock>();
    clock.Count();
    if (clock.HasMissedTime()) AskAgain();
}

void TimeValidation::OnPause(bool paused) {
    if (paused) StopRoutine(m_getWWWServerTimeRoutine);
    else AskAgain();
}

// Asks the servers for the time again, and uses the device's clock until a server answers. Called after a pause,
// because the game's own clock may have stopped.
void TimeValidation::AskAgain() {
    Shared<TrustedClock>().Set(DateTime::UtcNow());
    SetTrustedTime(false);
    StopRoutine(m_getWWWServerTimeRoutine);
    m_getWWWServerTimeRoutine = StartRoutine(FetchTime());
}

void TimeValidation::TakeServerTime(std::optional<DateTime> serverUtc) {
    ConditionalLog(serverUtc ? "The server has told the time" : "The server has not told the time");
    Shared<TrustedClock>().triedServer = true;
    if (serverUtc) {
        StopRoutine(m_getWWWServerTimeRoutine);
        SetTrustedTime(*serverUtc);
    } else if (!m_getWWWServerTimeRoutine) {
        m_getWWWServerTimeRoutine = StartRoutine(FetchTime());
    }
}

Routine TimeValidation::FetchTime() {
    while (!TrustedTime()) {
        if (Internet::ConnectionAvailable()) {
            const std::string address = FileDownloader::GetUrl(FileDownloader::Files::Time);
            QVOutput::Log("开始获取服务器时间... 获取地址是: {}", address);
            QVOutput::Log("当前时间{}", engine::ToText(DateTime::LocalNow()));
            const HttpRequest request = HttpRequest::Get(address);
            co_await request;
            if (!request.Response().Failed()) co_return TakeDateHeader(request.Response());
        }
        // The time server has not answered, so take the time from the "DATE" header of the game server's response. Even
        // an error response normally has this header.
        if (const std::string& server = Shared<TrustedClock>().gameServer; !server.empty()) {
            const HttpRequest request = HttpRequest::Get(FileDownloader::PastCaches(server));
            co_await request;
            if (request.Response().Header("DATE")) co_return TakeDateHeader(request.Response());
        }
        co_await Seconds(pollingDelaySeconds);
    }
}
