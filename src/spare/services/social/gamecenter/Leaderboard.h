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

// One score of a board. Two are the same if their texts are.
class LeaderboardEntry : public LeaderboardEntryInitialisationData {
public:
    LeaderboardEntry(LeaderboardEntryInitialisationData data, bool isLocalPlayer);
    // From "context|date|formatted score|rank|score|is local". The native side knows the player of each such text.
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

// One occurrence of a board. The native side knows it by its text, and two are the same if their texts are.
class Leaderboard : public LeaderboardInitialisationData {
public:
    struct Entries {
        std::optional<LeaderboardEntry> local;
        std::vector<LeaderboardEntry> all;
        std::int64_t totalPlayerCount = 0; // of a scope
    };

    Leaderboard(LeaderboardInitialisationData data, Ref<GameCenterLeaderboard> holder);
    // From "id|title|type|group|start|next start|duration". A field that can't be read keeps its default.
    static std::optional<Leaderboard> TryParseProperties(std::string_view properties,
                                                         Ref<GameCenterLeaderboard> holder);

    DateTime EndDate() const;      // within the calendar, whatever the duration
    std::int32_t UniqueID() const; // of all but title and duration
    const std::string& Properties() const { return m_properties; }
    bool operator==(const Leaderboard& other) const { return m_properties == other.m_properties; }
    std::string ToString() const;

    Routine LoadPreviousOccurrence(Completion<const std::optional<Leaderboard>&> completion) const;
    Routine LoadImage(Completion<Ref<Texture>> completion) const; // plain white if it has none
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
