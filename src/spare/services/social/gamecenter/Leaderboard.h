#pragma once
#include "spare/services/social/gamecenter/GameCenterLocalPlayer.h"

namespace Quovell::GameCenter {

class GameCenterLeaderboard;

ENUMERATION(LeaderboardType, Classic, Recurring)
ENUMERATION(LeaderboardTimeScope, Today, Week, AllTime)
ENUMERATION(LeaderboardPlayerScope, Global, FriendsOnly)

struct LeaderboardEntryInitialisationData {
    std::uint64_t Context = 0;
    DateTime Date;
    std::string FormattedScore;
    GameCenter::Player Player;
    std::int64_t Rank = 0, Score = 0;
};

class LeaderboardEntry : public LeaderboardEntryInitialisationData {
public:
    LeaderboardEntry(LeaderboardEntryInitialisationData data, bool isLocalPlayer);
    // Parses a text of the form "context|date|formatted score|rank|score|is local". The whole text is also the
    // identifier by which the native code finds the player.
    static std::optional<LeaderboardEntry> TryParseProperties(std::string_view properties,
                                                              Ref<GameCenterLocalPlayer> players);

    const std::string& Properties() const { return m_properties; }
    bool operator==(const LeaderboardEntry& other) const { return m_properties == other.m_properties; }
    std::string ToString() const;

    bool IsLocalPlayer;

private:
    std::string m_properties;
};

struct LeaderboardInitialisationData {
    std::string BaseLeaderboardID, Title;
    LeaderboardType Type = LeaderboardType::Classic;
    std::string GroupIdentifier;
    DateTime StartDate, NextStartDate;
    double Duration = 0; // seconds
};

// A leaderboard for one period of time. A recurring leaderboard consists of several Leaderboard objects, one for each
// period.
class Leaderboard : public LeaderboardInitialisationData {
public:
    struct Entries {
        std::optional<LeaderboardEntry> local;
        std::vector<LeaderboardEntry> all;
        std::int64_t totalPlayerCount = 0; // only set by LoadEntriesForPlayerScope
    };

    Leaderboard(LeaderboardInitialisationData data, Ref<GameCenterLeaderboard> holder);
    // Parses "id|title|type|group|start|next start|duration". An invalid field gets its default value.
    static std::optional<Leaderboard> TryParseProperties(std::string_view properties,
                                                         Ref<GameCenterLeaderboard> holder);

    DateTime EndDate() const;      // StartDate + Duration, limited to the dates that a DateTime can hold
    std::int32_t UniqueID() const; // a hash of all fields except title and duration
    const std::string& Properties() const { return m_properties; }
    bool operator==(const Leaderboard& other) const { return m_properties == other.m_properties; }
    std::string ToString() const;

    Routine LoadPreviousOccurrence(Completion<const std::optional<Leaderboard>&> completion) const;
    Routine LoadImage(Completion<Ref<Texture>> completion) const; // gives a white texture if there is no image
    Routine SubmitScore(std::int64_t score, std::uint64_t context, std::string identifier,
                        Completion<> completion) const;
    Routine LoadEntriesForPlayerScope(LeaderboardPlayerScope players, LeaderboardTimeScope time,
                                      std::uint64_t rangeStartIndex, std::uint64_t rangeLength,
                                      Completion<const Entries&> completion) const;
    Routine LoadEntriesForPlayers(std::vector<std::string> identifiers, LeaderboardTimeScope time,
                                  Completion<const Entries&> completion) const;

private:
    std::string m_properties;
    Ref<GameCenterLeaderboard> m_holder;
};

}
