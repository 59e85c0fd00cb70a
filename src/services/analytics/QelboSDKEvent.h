#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

// The events of the publisher's SDK. They have no answer, and are only recorded (ServiceCalls): "PublisherEvent" with
// its "id", the data that all of them share, and its own fields.
class QelboSDKEvent {
public:
    // The data that all events share.
    static void CreateEventData(std::int64_t firstPlayedUnixSeconds);
    static void UpdateProfile(int goldRings, int starRings, int level);

    static void MainMenuReached();
    static void LastSessionLasted(std::int64_t seconds);
    static void TaskStarted();
    static void TaskFinished(int revives, int seconds, bool cancelled, int numberOfRuns);
    static void CurrencyAwarded(std::string_view reason);
    static void LevelReached();

    // The way of a rewarded video. The position that was tapped stays until a video has been watched to its end.
    static void AdOffered(std::string_view position);
    static void AdTapped(std::string_view position);
    static void AdPlayed();
    static void AdFinished();
    static const std::string& AdPostion();
    static void SetADPostion(std::string_view position);

private:
    enum class Id;
    static void SendEventData(Id id, std::initializer_list<std::pair<std::string_view, std::string_view>> fields = {});
    static void SendAdEvent(Id id, std::string_view position);

    std::int64_t m_firstPlayed = 0;
    int m_goldRings = 0, m_starRings = 0, m_level = 0;
    std::string m_adPosition;
};
