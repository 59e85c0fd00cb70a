/*
 * Converts leaderboards and their entries to and from texts separated by '|', and runs the
 * requests that a leaderboard offers. The text of a Leaderboard, m_properties, tells the native
 * code which leaderboard is meant and also decides equality. Each public request passes that text
 * and the holder to a coroutine. The coroutine connects the answering events to its local
 * variables, calls the native code with the request's tag, waits, and hands the results to the
 * completion. Without a valid holder, the completion gets a failure and the native code is not
 * called.
 */
#include "spare/services/social/gamecenter/Leaderboard.h"
#include "core/QVCRC32.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/text/Numbers.h"
#include "spare/services/social/gamecenter/GameCenterLeaderboard.h"

namespace Quovell::GameCenter {

namespace {

// The data that a request needs from its Leaderboard. These are copies, because the request may go on after the
// Leaderboard has been destroyed.
struct Board {
    // Tests the reference first, because the second test goes through it. Events() and Native()
    // follow the holder unchecked, so each coroutine must call this before using them.
    bool IsValid() const { return holder && holder->IsGameCenterLeaderboardValid(); }
    LeaderboardEvents& Events() const { return holder->Events(); }
    INativeGameCenterLeaderboard& Native() const { return holder->Native(); }

    Ref<GameCenterLeaderboard> holder;
    std::string text;
};

// The parameters and locals live in the coroutine until it ends, so `previous` can be filled
// during the wait. It stays empty if no leaderboard arrives.
Routine LoadPrevious(Board board, Completion<const std::optional<Leaderboard>&> completion) {
    std::optional<Leaderboard> previous;
    if (!board.IsValid()) co_return Complete(completion, false, previous);
    // The events are connected before the native call, because the answer may come within that
    // call, as it does with the stubs. Connected afterwards, the request would miss it. The other
    // coroutines keep the same order.
    Request request(board.Events().OnLoadPreviousOccurrenceCompleted);
    request.Keep(board.Events().OnLoadPreviousOccurrence, previous);
    board.Native().LoadPreviousOccurrence(request.Tag(), board.text);
    co_await request;
    Complete(completion, request.Succeeded(), previous);
}

Routine LoadImageOf(Board board, Completion<Ref<Texture>> completion) {
    if (!board.IsValid()) co_return Complete(completion, false, nullptr);
    // Starts as the white texture, so a request that delivers no image still gives a usable one.
    // The early return above gives null instead, so receivers must expect both.
    Ref<Texture> image = Texture::White();
    Request request(board.Events().OnLoadImageCompleted);
    request.Keep(board.Events().OnLoadImage, image);
    board.Native().LoadImage(request.Tag(), board.text);
    co_await request;
    Complete(completion, request.Succeeded(), image);
}

Routine Submit(Board board, Submission submission, Completion<> completion) {
    if (!board.IsValid()) co_return Complete(completion, false);
    Request request(board.Events().OnSubmitScoreToLeaderboardCompleted);
    board.Native().SubmitScore(request.Tag(), submission, board.text);
    co_await request;
    Complete(completion, request.Succeeded());
}

Routine LoadScope(Board board, ScopeQuery query, Completion<const Leaderboard::Entries&> completion) {
    Leaderboard::Entries entries;
    if (!board.IsValid()) co_return Complete(completion, false, entries);
    LeaderboardEvents& events = board.Events();
    Request request(events.OnLoadEntriesForPlayerScopeCompleted);
    request.Keep(events.OnLoadLocalEntryForPlayerScope, entries.local);
    request.Collect(events.OnLoadEntriesForPlayerScopeStarted, events.OnLoadEntryForPlayerScope, entries.all);
    // The native side holds one total, that of its last load. Reading it as soon as this request
    // completes takes it before a later load can replace it.
    request.On(events.OnLoadEntriesForPlayerScopeCompleted, [&](bool) {
        entries.totalPlayerCount = board.Native().GetLastLoadEntriesForPlayerScopeTotalPlayerCount();
    });
    board.Native().LoadEntriesForPlayerScope(request.Tag(), query, board.text);
    co_await request;
    // After a failure, `entries` may still hold what arrived earlier, so receivers must look at
    // the success flag first.
    Complete(completion, request.Succeeded(), entries);
}

Routine LoadPlayers(Board board, std::vector<std::string> identifiers, LeaderboardTimeScope time,
                    Completion<const Leaderboard::Entries&> completion) {
    Leaderboard::Entries entries;
    if (!board.IsValid()) co_return Complete(completion, false, entries);
    LeaderboardEvents& events = board.Events();
    Request request(events.OnLoadEntriesForPlayersCompleted);
    request.Keep(events.OnLoadLocalEntryForPlayers, entries.local);
    request.Collect(events.OnLoadEntriesForPlayersStarted, events.OnLoadEntryForPlayers, entries.all);
    board.Native().LoadEntriesForPlayers(request.Tag(), identifiers, time, board.text);
    co_await request;
    Complete(completion, request.Succeeded(), entries);
}

}

// The base is initialised before m_properties, so the text is built from the members and not from
// the moved-from `data`. The text leaves out the player; TryParseProperties finds the player again
// when it reads the text.
LeaderboardEntry::LeaderboardEntry(LeaderboardEntryInitialisationData data, bool isLocalPlayer)
    : LeaderboardEntryInitialisationData(std::move(data)), IsLocalPlayer(isLocalPlayer),
      m_properties(fmt::format("{}|{}|{}|{}|{}|{}", Context, WriteDate(Date), FormattedScore, Rank, Score,
                               ToText(isLocalPlayer))) {}

// Unlike Leaderboard::TryParseProperties, this rejects the whole text if a number, the date or the
// flag can't be read, or if the player isn't found. The formatted score is taken as it is.
std::optional<LeaderboardEntry> LeaderboardEntry::TryParseProperties(std::string_view properties,
                                                                     Ref<GameCenterLocalPlayer> players) {
    const std::optional fields = Fields(properties, 6);
    if (!fields || !players) return {};
    const std::optional context = ParseNumber<std::uint64_t>((*fields)[0]);
    const std::optional date = ReadDate((*fields)[1]);
    const std::optional rank = ParseNumber<std::int64_t>((*fields)[3]), score = ParseNumber<std::int64_t>((*fields)[4]);
    const std::optional isLocal = ParseNumber<bool>((*fields)[5]);
    if (!context || !date || !rank || !score || !isLocal) return {};
    const std::optional player = *isLocal ? players->ReadLocalPlayer() : players->TryGetPlayer(properties);
    if (!player) return {};

    LeaderboardEntry entry({*context, *date, (*fields)[2], *player, *rank, *score}, *isLocal);
    // Replaces the text that the constructor has just built, so that Properties() and comparisons
    // use exactly what was received, even where formatting the fields again would give a different
    // text.
    entry.m_properties = properties;
    return entry;
}

std::string LeaderboardEntry::ToString() const {
    return fmt::format("Context:{} Date:{} FormattedScore:{} Player:'{}' Rank:{} Score:{}", Context, ToText(Date),
                       FormattedScore, Player.ToString(), Rank, Score);
}

// The order of the fields must match the indexes in TryParseProperties. The type is written as a
// number, and the duration with up to 15 significant digits: 86400 becomes "86400" and 0.5 becomes
// "0.5".
Leaderboard::Leaderboard(LeaderboardInitialisationData data, Ref<GameCenterLeaderboard> holder)
    : LeaderboardInitialisationData(std::move(data)),
      m_properties(fmt::format("{}|{}|{}|{}|{}|{}|{:.15G}", BaseLeaderboardID, Title, int(Type), GroupIdentifier,
                               WriteDate(StartDate), WriteDate(NextStartDate), Duration)),
      m_holder(holder) {}

std::optional<Leaderboard> Leaderboard::TryParseProperties(std::string_view properties,
                                                           Ref<GameCenterLeaderboard> holder) {
    const std::optional read = Fields(properties, 7);
    if (!read || !holder) return {};
    const std::vector<std::string>& fields = *read;
    // The type may be given by name, such as "Recurring", or by number, as the constructor writes
    // it. A text that is neither becomes 0.
    const LeaderboardType type =
        ParseEnumeration<LeaderboardType>(fields[2]).value_or(LeaderboardType(ParseNumber<int>(fields[2]).value_or(0)));
    Leaderboard board({fields[0], fields[1], type, fields[3], ReadDate(fields[4]).value_or(DateTime()),
                       ReadDate(fields[5]).value_or(DateTime()), ParseNumber<double>(fields[6]).value_or(0)},
                      holder);
    // Keeps the received text, since it is what later requests send to the native code. A field
    // that fell back to its default above is therefore still sent in its received form.
    board.m_properties = properties;
    return board;
}

// Adds in floating point first, so that a huge duration is caught before AddSeconds could leave
// the range of DateTime.
DateTime Leaderboard::EndDate() const {
    const double ticks = double(StartDate.Ticks()) + Duration * TimeSpan::ticksPerSecond;
    // An end on the last possible day or later gives Max. An end at most one second after tick 0
    // gives Min: with StartDate at tick 0, a Duration of 1 gives Min, but 2 is added normally.
    if (ticks >= double(DateTime::Max().Date().Ticks())) return DateTime::Max();
    return ticks > TimeSpan::ticksPerSecond ? StartDate.AddSeconds(Duration) : DateTime::Min();
}

// The dates are part of the hash, so periods of one recurring leaderboard normally get different
// IDs although they share BaseLeaderboardID. With 32 bits, different leaderboards can still
// collide; operator== compares the whole text instead.
std::int32_t Leaderboard::UniqueID() const {
    return QVCRC32::GenerateInt(fmt::format("{}|{}|{}|{}|{}", BaseLeaderboardID, int(Type), GroupIdentifier,
                                            WriteDate(StartDate), WriteDate(NextStartDate)));
}

std::string Leaderboard::ToString() const {
    return fmt::format("BaseLeaderboardID:{} Title:{} Type:{} GroupIdentifier:{} StartDate:{} NextStartDate:{} "
                       "Duration:{:.15G}",
                       BaseLeaderboardID, Title, ToText(Type), GroupIdentifier, ToText(StartDate),
                       ToText(NextStartDate), Duration);
}

// The requests are free coroutines and not members, because a member coroutine would keep just the
// `this` pointer during its wait.
Routine Leaderboard::LoadPreviousOccurrence(Completion<const std::optional<Leaderboard>&> completion) const {
    return LoadPrevious({m_holder, m_properties}, std::move(completion));
}

Routine Leaderboard::LoadImage(Completion<Ref<Texture>> completion) const {
    return LoadImageOf({m_holder, m_properties}, std::move(completion));
}

Routine Leaderboard::SubmitScore(std::int64_t score, std::uint64_t context, std::string identifier,
                                 Completion<> completion) const {
    return Submit({m_holder, m_properties}, {score, context, std::move(identifier)}, std::move(completion));
}

Routine Leaderboard::LoadEntriesForPlayerScope(LeaderboardPlayerScope players, LeaderboardTimeScope time,
                                               std::uint64_t rangeStartIndex, std::uint64_t rangeLength,
                                               Completion<const Entries&> completion) const {
    return LoadScope({m_holder, m_properties}, {players, time, rangeStartIndex, rangeLength}, std::move(completion));
}

Routine Leaderboard::LoadEntriesForPlayers(std::vector<std::string> identifiers, LeaderboardTimeScope time,
                                           Completion<const Entries&> completion) const {
    return LoadPlayers({m_holder, m_properties}, std::move(identifiers), time, std::move(completion));
}

}
