#include "common/time/TimeValidation.h"
#include "common/bundles/FileDownloader.h"
#include "common/bundles/Internet.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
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

struct TrustedClock {
    DateTime utc = DateTime::UtcNow();
    TimeSpan correction; // how far the device's clock was behind the last server's time; 0 if it was right
    bool trusted = false;
    bool triedServer = false;
};

// If the device's clock was wrong before the pause, it either still is, or the player has set it right. Returns the
// earlier of the two possible times, so that no live event ends too early, unless that time is before the pause.
DateTime TimeAfterPause(const TrustedClock& before) {
    const DateTime device = DateTime::UtcNow();
    const auto [earlier, later] = std::minmax({device, device + before.correction});
    return earlier.AddSeconds(maxTimeDifferenceServerDeviceSeconds) < before.utc ? later : earlier;
}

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
    const TimeSpan difference = serverUtc - device;
    const bool deviceIsRight = std::abs(difference.TotalSeconds()) <= maxTimeDifferenceServerDeviceSeconds;
    Shared<TrustedClock>().correction = deviceIsRight ? TimeSpan() : difference;
    Shared<TrustedClock>().utc = device + Shared<TrustedClock>().correction;
    SetTrustedTime(true);
}

DateTime TimeValidation::Believable(DateTime saved, DateTime latest, DateTime instead) {
    return TrustedTime() && saved > latest ? instead : saved;
}

bool TimeValidation::TriedNTPTime() { return Shared<TrustedClock>().triedServer; }

std::optional<DateTime> TimeValidation::FormattingGMT(std::string_view text) {
    if (const std::optional<DateTime> time = ParseDateHeader(text)) return time->ToUtc();
    QVOutput::Log("\"{}\" is no date", text);
    QVOutput::LogError("时间转换错误...");
    return {};
}

void TimeValidation::OnUpdate() {
    Shared<TrustedClock>().utc +=
        TimeSpan::FromTicks(std::int64_t(IndependantTimeDelta::Delta() * TimeSpan::ticksPerSecond));
}

// After a pause, uses the device's clock until a server answers, because the game's own clock has stopped.
void TimeValidation::OnPause(bool paused) {
    StopRoutine(m_getWWWServerTimeRoutine);
    if (paused) return;
    Shared<TrustedClock>().utc = TimeAfterPause(Shared<TrustedClock>());
    SetTrustedTime(false);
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
        co_await Seconds(pollingDelaySeconds);
    }
}
