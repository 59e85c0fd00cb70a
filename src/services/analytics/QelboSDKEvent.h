#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

// Analytics events for the publisher. Nothing is sent: the events are only added to the list ServiceCalls::Recorded().
class QelboSDKEvent {
public:
    // Sets the time of the player's first game. All later analytics events contain this time.
    static void CreateEventData(std::int64_t firstPlayedUnixSeconds);
    // Sets the player's rings and level. All later analytics events contain these values.
    static void UpdateProfile(int goldRings, int starRings, int level);

    static void MainMenuReached();
    static void LastSessionLasted(std::int64_t seconds);
    static void TaskStarted();
    static void TaskFinished(int revives, int seconds, bool cancelled, int numberOfRuns);
    static void CurrencyAwarded(std::string_view reason);
    static void LevelReached();

    // Events of a rewarded video. `position` tells what the video is offered for. AdPlayed and AdFinished report the
    // position that was last passed to AdTapped.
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
