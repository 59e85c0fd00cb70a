#include "services/analytics/QelboSDKEvent.h"
#include "engine/text/Numbers.h"
#include "services/platform/PublisherSdk.h"
#include "services/platform/ServiceCalls.h"

enum class QelboSDKEvent::Id {
    Session = 126,
    Main = 133,
    TaskStart = 136,
    TaskFinish = 138,
    AdShow = 142,
    AdPlay = 143,
    AdClick = 144,
    AdFinish = 145,
    Currency = 146,
    RoleLevel = 184,
};

void QelboSDKEvent::CreateEventData(std::int64_t firstPlayedUnixSeconds) {
    Shared<QelboSDKEvent>().m_firstPlayed = firstPlayedUnixSeconds;
}

void QelboSDKEvent::UpdateProfile(int goldRings, int starRings, int level) {
    QelboSDKEvent& sdk = Shared<QelboSDKEvent>();
    sdk.m_goldRings = goldRings;
    sdk.m_starRings = starRings;
    sdk.m_level = level;
}

void QelboSDKEvent::MainMenuReached() { SendEventData(Id::Main); }

void QelboSDKEvent::LastSessionLasted(std::int64_t seconds) {
    SendEventData(Id::Session, {{"duration", ToText(seconds)}});
}

void QelboSDKEvent::TaskStarted() {
    SendEventData(Id::TaskStart, {{"taskId", "0"}, {"taskName", "FreeRun"}, {"taskType", "1"}});
}

void QelboSDKEvent::TaskFinished(int revives, int seconds, bool cancelled, int numberOfRuns) {
    SendEventData(Id::TaskFinish, {{"taskId", "0"},
                                   {"taskName", "FreeRun"},
                                   {"stepId", ToText(revives)},
                                   {"timeUsed", ToText(seconds)},
                                   {"status", cancelled ? "1" : "0"},
                                   {"taskType", ToText(numberOfRuns)}});
}

void QelboSDKEvent::CurrencyAwarded(std::string_view reason) { SendEventData(Id::Currency, {{"reason", reason}}); }

void QelboSDKEvent::LevelReached() { SendEventData(Id::RoleLevel); }

void QelboSDKEvent::AdOffered(std::string_view position) { SendAdEvent(Id::AdShow, position); }

void QelboSDKEvent::AdTapped(std::string_view position) {
    SetADPostion(position);
    SendAdEvent(Id::AdClick, position);
}

void QelboSDKEvent::AdPlayed() { SendAdEvent(Id::AdPlay, AdPostion()); }

void QelboSDKEvent::AdFinished() {
    SendAdEvent(Id::AdFinish, AdPostion());
    SetADPostion("");
}

const std::string& QelboSDKEvent::AdPostion() { return Shared<QelboSDKEvent>().m_adPosition; }

void QelboSDKEvent::SetADPostion(std::string_view position) { Shared<QelboSDKEvent>().m_adPosition = position; }

void QelboSDKEvent::SendAdEvent(Id id, std::string_view position) {
    SendEventData(id, {{"openId", PublisherSdk::OpenId()}, {"position", position}});
}

void QelboSDKEvent::SendEventData(Id id, ServiceCalls::Fields fields) {
    const QelboSDKEvent& sdk = Shared<QelboSDKEvent>();
    const std::string number = ToText(int(id)), firstPlayed = ToText(sdk.m_firstPlayed), level = ToText(sdk.m_level);
    const PooledText balance =
        FormatPooled(R"([{{"id":1,"num":{}}},{{"id":2,"num":{}}}])", sdk.m_goldRings, sdk.m_starRings);
    PooledList<ServiceCalls::Field> all{
        {"id", number}, {"firstPlayed", firstPlayed}, {"balance", balance}, {"level", level}};
    all.insert(all.end(), fields);
    ServiceCalls::Record("PublisherEvent", all);
}
