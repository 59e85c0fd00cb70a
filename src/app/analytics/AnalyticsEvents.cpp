#include "app/analytics/GameAnalyticsMonoEvents.h"
#include "common/VersionIdentifiers.h"
#include "engine/base/StartupTask.h"
#include "engine/device/Device.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/missions/Mission.h"
#include "progress/missions/MissionSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "progress/wallets/RingStorage.h"
#include "progress/wheel/WheelofFortuneAnalytics.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/bosses/BossState.h"
#include "run/enemies/Enemy.h"
#include "run/powerups/Boosters.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/powerups/monitors/VriskMonitor.h"
#include "run/score/ScoreTracker.h"
#include "run/springs/SpringRewardSystem.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/pacing/Difficulty.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/Sessions.h"
#include "services/analytics/events/CollectorState.h"
#include "services/analytics/events/EventTable.h"
#include "services/consent/AgeGateController.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

namespace {

using enum EventField::Given;
using enum PlayerStats::StatNames;
using enum PlayerStats::DistanceNames;
using GameServerAPI::AnalyticsCategory;

const std::string& ActiveCharacter() { return CharacterState::Instance()->ActiveCharacterID(); }

MissionSlotProgression::MissionSlotProgressionAnalytics PlaceOfMission(int slot) {
    const MissionSlotProgression* progression = MissionSystem::Instance().GetProgression(slot);
    return progression ? progression->GetAnalyticsData() : MissionSlotProgression::MissionSlotProgressionAnalytics{};
}

int SpringSectionEventCollectiblesCollected() {
    for (const auto* effect : EventManager::GetEffectBehavioursOfType<IEventEffectProgress>(
             {.includeInactive = true, .includeCompleted = true}))
        if (effect->EffectActiveDuringLastRace()) return effect->CurrentSpringSectionProgress();
    return 0;
}

std::string_view PageName() {
    const MenuEnums page = MenuStack::GetCurrentPageEnum();
    return page == MenuEnums::none ? "" : NameOf(page);
}

// Functions that return the values for the fields of analytics events.

template <PlayerStats::StatNames name> constexpr auto stat = [] { return PlayerStats::GetStat(name); };
template <int slot> constexpr auto booster = [] { return Boosters::GetActiveBoosterName(slot); };
template <PowerUpType type>
constexpr auto upgradeLevel = [] { return PowerUpsInventory::GetPowerUpLevel(type, Carousel::FrontCharacterID()); };
template <Enemy::Name kind>
constexpr auto defeated = [] { return PlayerStats::GetCurrentStats().EnemiesDefeatedInRun[int(kind)]; };

template <int slot>
constexpr auto missionID = [] {
    const Ref<Mission> mission = MissionSystem::Instance().GetMission(slot);
    return mission ? std::string_view(mission->Specification().DisplayName()) : "";
};
template <int slot>
constexpr auto missionComplete = [] {
    const Ref<Mission> mission = MissionSystem::Instance().GetMission(slot);
    return mission && mission->IsMissionComplete();
};
template <int slot> constexpr auto missionSet = [] { return PlaceOfMission(slot).missionSet; };
template <int slot> constexpr auto missionList = [] { return PlaceOfMission(slot).missionList; };
template <int slot> constexpr auto missionIndex = [] { return PlaceOfMission(slot).missionIndex; };

constexpr auto raceID = [] { return std::string_view(Shared<CollectorState>().RaceID()); };

// Fields about the run, used by many events.

constexpr EventField race{"race_id", raceID};
constexpr EventField character{"character", [] { return std::string_view(ActiveCharacter()); }};
constexpr EventField rarity{"rarity", [] { return CharacterCardSystem::GetRarityString(ActiveCharacter()); }};
constexpr EventField distance{"current_distance", [] { return PlayerStats::GetDistance(DistanceRun_Run); }};
constexpr EventField duration{"current_duration", [] { return PlayerStats::GetCurrentRunTime(); }};
constexpr EventField difficulty{"current_difficulty", [] { return Difficulty::GetDifficultyTypeName(); }};
constexpr EventField score{"score", [] { return PlayerStats::GetLongStat(PlayerStats::LongStatNames::Score); }};
constexpr EventField multiplier{"base_multiplier", [] { return ScoreTracker::BaseMultiplier(); }};
constexpr EventField section{"track_section", [] { return GameAnalyticsMonoEvents::TrackSection(); }};
constexpr EventField zone{"zone", [] { return TrackGenerator::Instance()->CurrentZoneIDName(); }};
constexpr EventField revives{"revive_used", stat<RevivesUsed_Run>};
constexpr EventField spikes{"spikes_defeated", defeated<Enemy::Name::Spikes>};
constexpr EventField crabs{"crabs_defeated", defeated<Enemy::Name::Kreblo>};
constexpr EventField snapfins{"snapfins_defeated", defeated<Enemy::Name::Snapfin>};

// Fields about the visible screen, used by many events.

constexpr EventField menu{"menu", [] { return PageName(); }};
constexpr EventField dialog{"dialog", [] { return DialogStack::GetDialogShown(); }};
constexpr EventField overlay{"overlay", [] { return GameAnalyticsCollector::GetOverlays(); }};

constexpr EventField sessionNumber = Late({"session_number", [] { return Sessions::SessionNumber(); }});

// Lists of fields can be joined with +.

using Fields = std::vector<EventField>;

Fields operator+(Fields first, const Fields& more) {
    first.insert(first.end(), more.begin(), more.end());
    return first;
}

// clang-format off: keep the tables of fields compact
const Fields inRun{race, character, distance, duration, difficulty, score};
const Fields resourceChange{
    {"resource", Text}, {"resource_type", Text}, {"quantity", Whole}, {"reason", Text}, {"store_id", Text},
    {"total_quantity", Whole}, menu, dialog, overlay, {"rarity", Text}, race, {"is_valid", Flag}};
const Fields purchase{
    {"item", Text}, {"item_type", Text}, menu, dialog, overlay, {"auto_iap", Flag}, {"currency", Text}, {"price", Real}};
const Fields mission{{"mission_id", Text}, {"mission_set", Text}, {"mission_list", Text}, {"mission_index", Whole}};
const Fields liveEvent{{"event_name", Text}, {"event_id", Text}};
const Fields effect = liveEvent + Fields{{"effect", Text}, {"effect_id", Text}};
const Fields button{{"name", Text}, {"enabled", Flag}, menu, dialog, overlay};
const Fields advert{
    {"ad_type", Text}, {"ad_provider", Text}, menu, dialog, overlay, {"reward_type", Text}, {"reward", Text}};

// All analytics events of the game. Each row has the name of an event and its fields.
const EventRow rows[] = {
    // Analytics events of a run
    {"run_start", {
        race, character, multiplier,
        {"booster_slot_1", booster<0>}, {"booster_slot_2", booster<1>}, {"booster_slot_3", booster<2>},
        {"upgrade_x2_multiplier", upgradeLevel<PowerUpType::X2Multiplier>},
        {"upgrade_shield", upgradeLevel<PowerUpType::Shield>},
        {"upgrade_vrisk_boost", upgradeLevel<PowerUpType::VriskLength>},
        {"upgrade_magnet", upgradeLevel<PowerUpType::Magnet>},
        {"upgrade_head_start", upgradeLevel<PowerUpType::HeadStart>},
        {"mission_1_id", missionID<0>}, {"mission_1_set", missionSet<0>},
        {"mission_1_list", missionList<0>}, {"mission_1_index", missionIndex<0>},
        {"mission_2_id", missionID<1>}, {"mission_2_set", missionSet<1>},
        {"mission_2_list", missionList<1>}, {"mission_2_index", missionIndex<1>},
        zone, rarity}},
    {"run_head_start", inRun + Fields{
        {"head_start_quantity_used", stat<HeadstartsUsed_Run>},
        {"head_start_quantity_total",
         [] { return PowerUpsInventory::GetPowerUpCount(PowerUpType::HeadStart, ActiveCharacter()); }},
        {"type", [] { return HeadstartMonitor::HeadStartUsedName(); }},
        rarity}},
    {"power_up_collected", inRun + Fields{{"power_up_type", Text}, section, rarity}},
    {.name = "run_spring",
     .fields = inRun + Fields{
        {"spring_type", Text}, {"new_zone", Text},
        {"rings_banked", [] { return BossBattleSystem::IsEnabled() ? 0 : RingStorage::SectionBankedRings(); }},
        {"banking_multiplier", [] { return RingStorage::LastUsedBankingMultiplier(); }},
        spikes, crabs, snapfins,
        {"event_collectibles_collected", [] { return SpringSectionEventCollectiblesCollected(); }},
        section, rarity,
        {"vrisk_active", [] { return VriskMonitor::IsVrisking(); }},
        {"vrisk_bar_percent", [] { return int(std::nearbyint(VriskMeter::Instance()->Value() * 100)); }},
        {"mana_collected", [] { return RingStorage::SectionTotalRings(); }},
        {"incremental_mana_collected", [] { return VriskMeter::Instance()->IncrementedRings(); }},
        Late({"dance_moves_attempted", [] { return SpringRewardSystem::Instance().DanceMovesAttempted(); }}),
        Late({"dance_moves_completed", [] { return SpringRewardSystem::Instance().DanceMovesCompleted(); }})},
     .isLateDataReady = [] { return SpringRewardSystem::Instance().DanceMoveDataValid(); }},
    {"run_boss", inRun + Fields{
        {"boss_name", [] { return BossState::CurrentBossName(); }}, {"boss_step", Text}, section, rarity}},
    {"run_death", inRun + Fields{{"reason", Text}, zone, section, rarity}},
    {"run_revive_screen", inRun + Fields{
        revives, {"revive_type_used", Text}, {"revive_cost", Whole}, zone, {"ad_button_shown", Flag}, section, rarity}},
    {"run_end", {
        race, character, distance, duration, difficulty, multiplier, spikes, crabs, snapfins, score, revives,
        {"max_multiplier", stat<MaxMultiplier_Run>},
        // After a completed run, HighScore() already includes its score.
        {"best_score", [] { return ScoreTracker::CurrentScore() >= ScoreTracker::HighScore(); }},
        {"gold_rings_banked", stat<RingsBanked_Run>},
        {"prismor_rings_collected", stat<StarRingsEarned_Run>},
        {"gold_rings_collected", stat<RingsCollected_Run>},
        {"vriskes_used", stat<VriskUses_Run>},
        {"power_ups_collected", stat<PowerupsPicked_Run>},
        zone, {"mission_1_complete", missionComplete<0>}, {"mission_2_complete", missionComplete<1>},
        {"leaderboard_position", stat<LeaderBoard_Rank>},
        {"zones_travelled", [] { return PlayerStats::GetCurrentStats().GetZonesVisitedRunCount(); }},
        section, rarity}},
    {"animal_collected", {race, {"animal", Text}, {"count", Whole}, {"total", Whole}, section, rarity}},
    {"grizmek_defeated", {race, {"enemy", Text}, {"count", Whole}}},

    // Analytics events about resources and purchases
    {"resource_given", resourceChange},
    {"resource_used", resourceChange},
    {"purchase_complete", purchase},
    {"purchase_failed", purchase + Fields{{"reason", Text}}},
    {"bundle_received", {{"bundle_id", Text}, {"reason", Text}}},
    {"wheel_spin", {
        {"prize_won", Text}, {"spins_total", [] { return WheelofFortuneAnalytics::Instance()->TotalSpins(); }},
        {"currency", Text}, {"price", Whole}}},
    {"calendar_collect", {{"day", Whole}, {"prize_won", Text}}},

    // Analytics events about the player's progress
    {"new_mission", mission},
    {"mission_complete", mission + Fields{{"skipped", Flag}}},
    {"mission_collect", mission + Fields{
        {"resource", Text}, {"quantity", Whole}, {"resource_2", Text}, {"quantity_2", Whole}, {"xp_gain", Whole}}},
    {"upgrade_character", {
        {"character", Text}, {"upgrade_type", Text}, {"upgrade_level", Whole}, {"currency", Text}, {"xp_gain", Whole},
        {"card_price", Whole}, {"korvex_gain", Whole}, {"gem_gain", Whole}, {"rarity", Text}, {"currency_price", Whole}}},
    {"unlock_character", {{"character", Text}, {"reason", Text}, {"rarity", Text}}},
    {"character_selected", {{"select_screen", Text}, {"character", Text}, {"rarity", Text}, {"unlock_status", Flag}}},
    {"main_menu_character_impression", {{"character", Text}, {"rarity", Text}}},
    {"builder_pin_completed", {{"builder_pin_id", Text}, {"zone", Text}}},
    {"daily_collectible_complete", {
        {"reward_schedule_entry", Whole}, {"store_id", Text}, {"event_id", Text}, {"event_name", Text},
        {"collectibles_total", Whole}, {"collectibles_event_total", Whole}, {"times_rewarded", Whole}, {"reason", Text}}},
    {"daily_collectible_picked_up", {{"event_id", Text}, {"collectible_name", Text}}},
    {"new_player", {}},
    {"update", {{"old_version", Text}, {"new_version", [] { return VersionIdentifiers::Version; }}}},

    // Analytics events about the game server and the live events
    {"server_login", {
        {"connection_error", Text}, {"social_account_id", [] { return ""; }}, {"social_account_platform", Text},
        {"different_account_to_stored_local", Flag}}},
    {"server_gatekeeper", {{"game_server_url", Text}, {"error", Text}}},
    {"server_error", {{"error", Text}, {"status", Text}, {"severity", Text}}},
    {"new_event", {{"event_id", Text}, {"event_duration", Whole}}},
    {"event_entered", liveEvent + Fields{{"event_start", Whole}}},
    {"effect_complete", effect},
    {"event_complete", liveEvent},
    {"effect_progress", effect + Fields{
        {"progress", Real}, {"new_total", Real}, {"goal", Real}, {"step", Whole},
        {"method", [] { return "race"; }}, {"method_id", raceID}}},
    {"server_interstitial_shown", {{"name", Text}}},

    // Analytics events about buttons, adverts, news and new players
    {.name = "button_pressed", .fields = button, .manualQueue = AnalyticsCategory::UIButton},
    {"low_frequency_button_pressed", button},
    {.name = "ad_opportunity",
     .fields = {{"ad_type", Text}, menu, dialog, overlay, {"reward_type", Text}, {"reward", Text}},
     .manualQueue = AnalyticsCategory::AdOpportunity},
    {"ad_watched", advert},
    {"ad_failed", advert + Fields{{"ad_failed_code", Text}, {"ad_failed_reason", Text}}},
    {"newsfeed_open", {
        {"primary_news", Text}, {"articles_available", Whole}, {"alert_state", Flag}, {"ticker_text_state", Flag},
        {"ticker_text_dialog", Text}}},
    {.name = "ftue",
     .fields = {
        {"ftue_phase", Text}, {"ftue_step", Text}, {"ftue_code", Text}, {"race_id", Text},
        {"current_distance", [] { return PlayerStats::GetDistance(DistanceRun_Total); }}, {"slowdown_percent", Whole}},
     .immediately = true},

    // Analytics events about the age gate, notifications, sessions and loading times
    {"new_age_gate_data", {
        {"dialog_displayed_times", Whole}, {"dialog_option", Text},
        {"time_played_total", [] { return PlayerStats::GetTimePlayedTotal_Seconds(); }}}},
    {"notification_sent", {
        {"priority", Whole}, {"name", Text}, {"scheduled_time", Whole}, {"group", Text}, {"type", Text}}},
    {.name = "player_login",
     .fields = {
        sessionNumber,
        {"os_version", [] { return std::string_view(Device::system()); }},
        Late({"age", [] { return AgeGateController::UserAge(); }}),
        {"device_memory_size", [] { return Device::memory(); }}},
     .isLateDataReady = [] { return Sessions::IsSessionNumberReady() && AgeGateController::UserHasEnteredAValidAge(); }},
    {.name = "session_ended",
     .fields = {sessionNumber, {"session_length", Whole}},
     .isLateDataReady = &Sessions::IsSessionNumberReady},
    {"loading_time", {{"time", Whole}, {"type", Text}}},

    // The next two events belong to the format of the analytics server, but the game never sends them.
    {"daily_challenge_complete", {{"day", Whole}, {"prize_won", Text}, {"prize_quantity", Whole}}},
    {"game_event_end", {
        {"event_id", Text}, {"event_duration", Whole}, {"event_items_collected", Whole}, {"event_complete", Flag}}},
};
// clang-format on

const StartupTask handIn(StartupTask::BeforeFirstScene, [] { EventTable::SetRows(rows); });

}
