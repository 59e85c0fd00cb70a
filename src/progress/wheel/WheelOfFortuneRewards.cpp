#include "progress/wheel/WheelOfFortuneRewards.h"
#include "common/events/EventDispatch.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/store/StoreContent.h"
#include <fmt/format.h>
#include <numeric>

REGISTER_TYPE(WheelOfFortuneRewards);

namespace {
constexpr int percent = 100, normalSegments = WheelOfFortuneRewards::NumberOfWheelSegments - 1, mostTries = 1000;

bool IsSameID(std::string_view id, std::string_view other) {
    return StoreContent::FormatIdentifier(id) == StoreContent::FormatIdentifier(other);
}

const StoreEntry* CardsOf(std::string_view id) {
    const StoreEntry* entry = StoreContent::GetStoreEntry(id);
    return entry && entry->m_group == StoreGroup::CharacterCardItems ? entry : nullptr;
}

bool IsStillToBeWon(const std::string& character) {
    return !CharacterState::CharacterUnlocked(character) &&
           !CharacterCardSystem::Instance().HasDisplayedUnlockDialogForLockedCharacter(character);
}
}

void WheelOfFortuneRewards::OnStart() { EventDispatch::GenerateEvent("OnWOFInitialised"); }

void WheelOfFortuneRewards::ReplaceReward(std::string_view rewardToReplace, std::string_view newReward) {
    if (IsNull()) return;
    const auto replace = [&](auto& rewards) {
        for (auto& reward : rewards)
            if (IsSameID(reward.id, rewardToReplace)) reward.id = newReward;
    };
    replace(Instance()->m_normalRewards);
    replace(Instance()->m_jackpotRewards);
}

std::vector<std::string> WheelOfFortuneRewards::JackpotRewardIDs() const {
    std::vector<std::string> ids;
    for (const JackpotReward& reward : m_jackpotRewards) ids.push_back(reward.id);
    return ids;
}

std::vector<std::pair<std::string_view, std::string>> WheelOfFortuneRewards::NeededStoreEntries() const {
    std::vector<std::pair<std::string_view, std::string>> entries;
    for (const NormalReward& reward : m_normalRewards) entries.emplace_back("normalRewards", reward.id);
    for (const JackpotReward& reward : m_jackpotRewards)
        if (!IsBundle(reward)) entries.emplace_back("jackpotRewards", reward.id);
    return entries;
}

WheelPrize WheelOfFortuneRewards::PrizeOf(std::string_view id, int multiplier) {
    const StoreEntry* entry = StoreContent::GetStoreEntry(id);
    if (!entry) throw std::logic_error(fmt::format("the store has no prize of the wheel named {}", id));
    return {entry, multiplier};
}

void WheelOfFortuneRewards::LayOut(int seed) {
    m_rand = RandomGenerator(seed);
    m_segments = {};
    const Jackpot kept = m_cachedJackpot;
    const std::optional<WheelPrize> keptPrize = FindCachedJackpot();
    // Draw a jackpot even if the old jackpot stays on the wheel. Without this draw, the same seed would give other
    // normal prizes.
    DrawJackpot();
    if (keptPrize) {
        m_segments[JackpotSegment] = *keptPrize;
        m_cachedJackpot = kept;
        m_cachedJackpot.quantity = keptPrize->Quantity();
    }
    for (int segment = 1; segment < NumberOfWheelSegments; ++segment) m_segments[segment] = RegulatedPrizeSelector();
}

WheelPrize WheelOfFortuneRewards::ReplacePrize(int segment) {
    const WheelPrize next = RegulatedPrizeSelector();
    if (segment != JackpotSegment) return m_segments[segment] = next;
    const std::string won = m_cachedJackpot.id;
    // Draw a jackpot that differs from the one just won. There may be none, so limit the tries.
    for (int tries = 0; tries < mostTries && IsSameID(m_cachedJackpot.id, won); ++tries) DrawJackpot();
    return next;
}

// Draws normal prizes until one fits. If none does, returns the last one.
template <class Condition>
const WheelOfFortuneRewards::NormalReward& WheelOfFortuneRewards::DrawNormalReward(const Condition& fits) {
    const int count = int(m_normalRewards.size());
    m_rand.Next(count); // unused, but part of the sequence that decides a day's prizes
    const NormalReward* drawn = nullptr;
    for (int tries = 0; tries < mostTries && !(drawn && fits(*drawn)); ++tries)
        drawn = &m_normalRewards.at(m_rand.Next(count));
    return *drawn;
}

// Chooses a normal prize that isn't on the wheel yet. If there aren't enough different prizes to fill the wheel, each
// can be there twice.
WheelPrize WheelOfFortuneRewards::RegulatedPrizeSelector() {
    const int most = std::ssize(m_normalRewards) < NumberOfWheelSegments ? 2 : 1;
    const NormalReward& drawn = DrawNormalReward([&](const NormalReward& reward) {
        const WheelPrize prize = PrizeOf(reward.id, reward.quantity);
        return std::ranges::count(std::span(m_segments).subspan(1), prize) < most;
    });
    return PrizeOf(drawn.id, drawn.quantity);
}

// Returns the possible jackpots. While the wheel's cards can still unlock a new character, only cards are possible.
std::vector<const WheelOfFortuneRewards::JackpotReward*> WheelOfFortuneRewards::ValidJackpots() const {
    const bool cardsOnly = std::ranges::any_of(m_jackpotRewards, [](const JackpotReward& reward) {
        const StoreEntry* cards = CardsOf(reward.id);
        return cards && IsStillToBeWon(cards->m_character);
    });
    const bool canBundle = std::ranges::any_of(m_normalRewards, &NormalReward::includedInBundle);
    std::vector<const JackpotReward*> valid;
    for (const JackpotReward& reward : m_jackpotRewards)
        if (cardsOnly ? bool(CardsOf(reward.id)) : canBundle || !IsBundle(reward)) valid.push_back(&reward);
    return valid;
}

// Chooses a jackpot at random, by `chance`. If that jackpot isn't valid now, takes the next valid one.
const WheelOfFortuneRewards::JackpotReward& WheelOfFortuneRewards::DrawJackpotReward() {
    const std::vector<const JackpotReward*> valid = ValidJackpots();
    int rest = m_rand.Next(percent);
    for (const JackpotReward& reward : m_jackpotRewards) {
        if (rest < reward.chance && std::ranges::count(valid, &reward)) return reward;
        rest -= reward.chance;
    }
    return *valid.at(valid.size() - 1);
}

const WheelOfFortuneRewards::NormalReward& WheelOfFortuneRewards::DrawBundleContent() {
    return DrawNormalReward([](const NormalReward& reward) { return reward.includedInBundle; });
}

void WheelOfFortuneRewards::DrawJackpot() {
    const JackpotReward& reward = DrawJackpotReward();
    const NormalReward* content = IsBundle(reward) ? &DrawBundleContent() : nullptr;
    const WheelPrize prize =
        content ? PrizeOf(content->id, content->quantity * reward.quantity) : PrizeOf(reward.id, reward.quantity);
    m_segments[JackpotSegment] = prize;
    m_cachedJackpot = {StoreContent::FormatIdentifier(content ? content->id : reward.id), prize.Quantity(),
                       bool(content), content ? content->bundleWinChance : reward.winChance};
}

// Returns the saved jackpot with its current amount, or nullopt if it isn't a valid jackpot any more. A bundle stays on
// the wheel until the player wins it, even if only cards can be drawn now.
std::optional<WheelPrize> WheelOfFortuneRewards::FindCachedJackpot() const {
    if (!m_cachedJackpot.isBundle) {
        for (const JackpotReward* reward : ValidJackpots())
            if (!IsBundle(*reward) && IsSameID(reward->id, m_cachedJackpot.id))
                return PrizeOf(reward->id, reward->quantity);
        return {};
    }
    for (const JackpotReward& bundle : m_jackpotRewards)
        for (const NormalReward& content : m_normalRewards)
            if (IsBundle(bundle) && content.includedInBundle && IsSameID(content.id, m_cachedJackpot.id))
                return PrizeOf(content.id, content.quantity * bundle.quantity);
    return {};
}

std::vector<WheelPrize> WheelOfFortuneRewards::GetAllOtherJackpotPrizes(const StoreEntry& current) {
    std::vector<WheelPrize> prizes;
    for (const JackpotReward* reward : ValidJackpots()) {
        if (IsSameID(reward->id, current.m_identifier)) continue;
        const NormalReward* content = IsBundle(*reward) ? &DrawBundleContent() : nullptr;
        prizes.push_back(content ? PrizeOf(content->id, content->quantity * reward->quantity)
                                 : PrizeOf(reward->id, reward->quantity));
    }
    return prizes;
}

WheelofFortuneAnalytics::PrizeType WheelOfFortuneRewards::GetJackpotType() const {
    using enum WheelofFortuneAnalytics::PrizeType;
    return m_cachedJackpot.isBundle ? FakeJackpot : WheelofFortuneAnalytics::PrizeType::Jackpot;
}

int WheelOfFortuneRewards::PickWinningPrize() {
    if (Random::Range(0, percent) < m_cachedJackpot.winChance) return JackpotSegment;
    int winner = 0;
    for (int rest = Random::Range(0, percent); rest >= m_chanceToAwardPrize[winner]; ++winner)
        rest -= m_chanceToAwardPrize[winner];
    if (winner == JackpotSegment) winner = m_rand.Next(1, NumberOfWheelSegments);
    ShareOutWeight(winner);
    return winner;
}

// Halves the winning segment's chance in later spins, and divides the other half among the other segments.
void WheelOfFortuneRewards::ShareOutWeight(int winner) {
    const int kept = m_chanceToAwardPrize[winner] / 2, given = m_chanceToAwardPrize[winner] - kept;
    const int share = given / (normalSegments - 1);
    int& pool = m_chanceToAwardPrize[JackpotSegment];
    pool += given % (normalSegments - 1);
    const int fromPool = pool >= normalSegments ? 1 : 0;
    pool -= fromPool * normalSegments;
    for (int segment = 1; segment < NumberOfWheelSegments; ++segment)
        m_chanceToAwardPrize[segment] = (segment == winner ? kept : m_chanceToAwardPrize[segment] + share) + fromPool;
}

std::array<double, WheelOfFortuneRewards::NumberOfWheelSegments> WheelOfFortuneRewards::GetOdds() const {
    std::array<double, NumberOfWheelSegments> odds{std::clamp(double(m_cachedJackpot.winChance) / percent, 0.0, 1.0)};
    const double fromPool = double(m_chanceToAwardPrize[JackpotSegment]) / normalSegments;
    for (int segment = 1; segment < NumberOfWheelSegments; ++segment)
        odds[segment] = (1 - odds[JackpotSegment]) * (m_chanceToAwardPrize[segment] + fromPool) / percent;
    return odds;
}

void WheelOfFortuneRewards::LoadPrizeWeightings(std::string_view text) {
    ResetWeightings();
    std::vector<int> weights;
    for (const std::string_view part : Split(text, ",")) weights.push_back(ParseNumber<int>(part).value_or(-1));
    const bool fits = weights.size() == NumberOfWheelSegments &&
                      std::ranges::all_of(weights, [](int weight) { return weight >= 0 && weight <= percent; }) &&
                      std::reduce(weights.begin(), weights.end()) == percent;
    if (fits) std::ranges::copy(weights, m_chanceToAwardPrize.begin());
}

std::string WheelOfFortuneRewards::SavePrizeWeightingsAsString() const {
    return fmt::format("{}", fmt::join(m_chanceToAwardPrize, ","));
}

// Reads text like "magnet,3,True,0,5": id, quantity, `isBundle` and two win chances. The first chance is used if
// `isBundle` is false, the second if it is true.
void WheelOfFortuneRewards::LoadJackpot(std::string_view text) {
    m_cachedJackpot = {};
    const auto parts = Split(text, ",");
    if (parts.size() != 5) return;
    const bool isBundle = parts[2] == "True";
    const std::optional<int> quantity = ParseNumber<int>(parts[1]),
                             winChance = ParseNumber<int>(parts[isBundle ? 4 : 3]);
    if (quantity && winChance) m_cachedJackpot = {std::string(parts[0]), *quantity, isBundle, *winChance};
}

std::string WheelOfFortuneRewards::SaveJackpot() const {
    const auto& [id, quantity, isBundle, winChance] = m_cachedJackpot;
    return fmt::format("{},{},{},{},{}", id, quantity, engine::ToText(isBundle), isBundle ? 0 : winChance,
                       isBundle ? winChance : 0);
}
