#include "run/content/ContentRequirements.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectContentSet.h"
#include "run/content/AudioContentManager.h"
#include "run/content/BossContentManager.h"
#include "run/content/EnemyContentManager.h"

REGISTER_TYPE(ContentRequirements);

const ContentRequirements::ContentSet* ContentRequirements::TryGetContentSet(std::string_view id) const {
    const auto found = std::ranges::find(m_contentSetDefinitions, id, &ContentSet::m_contentSetID);
    return found == m_contentSetDefinitions.end() ? nullptr : &*found;
}

TrackZone ContentRequirements::GetExclusiveToZone(std::string_view id) const {
    const ContentSet* set = TryGetContentSet(id);
    return set ? set->m_exclusiveToZone : TrackZone::Invalid;
}

bool ContentRequirements::HasZoneExclusiveContent(TrackZone zone) const {
    return zone != TrackZone::Invalid &&
           std::ranges::count(m_contentSetDefinitions, zone, &ContentSet::m_exclusiveToZone);
}

std::span<const ContentRequirements::ContentSubset> ContentRequirements::GetContentSubSets(std::string_view id) const {
    const ContentSet* set = TryGetContentSet(id);
    return set ? set->m_subsets : std::span<const ContentSubset>();
}

ContentRequirements::Names ContentRequirements::GetContentIds(ContentType type,
                                                              std::span<const ContentSubset> subsets) {
    const auto found = std::ranges::find(subsets, type, &ContentSubset::m_contentType);
    return found == subsets.end() ? Names() : found->m_contentIDs;
}

ContentRequirements::Names ContentRequirements::GetBundleNamesForSubSet(const ContentSubset& subset) {
    Names bundles;
    if (const Ref<ContentCatalogue> manager = ManagerOf(subset.m_contentType))
        for (const std::string& name : subset.m_contentIDs) bundles.emplace_back(manager->GetBundleName(name));
    return bundles;
}

Ref<ContentCatalogue> ContentRequirements::ManagerOf(ContentType type) {
    switch (type) {
    case ContentType::Enemy: return EnemyContentManager::Instance();
    case ContentType::Boss: return BossContentManager::Instance();
    case ContentType::Audio: return AudioContentManager::Instance();
    default: return {};
    }
}

std::string ContentRequirements::GetContentSetID(std::string_view characterID, TrackZone zone) const {
    if (const std::string_view id = GetEventContentSetID(zone); !id.empty()) return std::string(id);

    const CharacterItem* character = CharacterContentManager::GetCharacterItemById(characterID);
    if (!character || character->m_contentSetID.empty()) return std::string(DefaultContentSetID);
    const TrackZone home = GetExclusiveToZone(character->m_contentSetID);
    return home == TrackZone::Invalid || home == zone ? character->m_contentSetID : std::string(DefaultContentSetID);
}

std::string_view ContentRequirements::GetEventContentSetID(TrackZone zone) const {
    if (zone == TrackZone::Invalid) return {};
    const bool exclusive = HasZoneExclusiveContent(zone);
    std::string_view first;
    for (const EventEffectContentSet* effect : EventManager::GetEffectsOfType<EventEffectContentSet>()) {
        const std::string& id = effect->ContentSetID();
        if (id.empty() || GetExclusiveToZone(id) != (exclusive ? zone : TrackZone::Invalid)) continue;
        if (first.empty()) first = id;
        else
            QVOutput::LogError(
                "The content set event effect with ID '{}' is already used {}. Unfortunately also the "
                "content set event effect with ID '{}' is set similarly. Only one can be used at a time.",
                first, exclusive ? fmt::format("exclusively for zone '{}'", NameOf(zone)) : "for any zone", id);
    }
    return first;
}

bool ContentRequirements::ShouldLoadContentSet(std::string_view id, TrackZone zone) const {
    const bool exclusive = HasZoneExclusiveContent(zone);
    return !IsActiveContentSet(id) || exclusive != m_lastHasZoneExclusiveContent ||
           (exclusive && zone != m_lastZoneOnContentLoad);
}

std::vector<ContentRequirements::ContentSubset> ContentRequirements::ChooseContent(std::string_view id,
                                                                                   TrackZone zone) const {
    const bool leavesItsZone =
        IsActiveContentSet(id) && m_lastHasZoneExclusiveContent && !HasZoneExclusiveContent(zone);
    std::vector<ContentSubset> chosen;
    for (const ContentSubset& byDefault : GetContentSubSets(DefaultContentSetID)) {
        Names names = GetContentIds(byDefault.m_contentType, GetContentSubSets(id));
        if (names.empty() || leavesItsZone) names = byDefault.m_contentIDs;

        const auto known = std::ranges::find(chosen, byDefault.m_contentType, &ContentSubset::m_contentType);
        if (known == chosen.end()) chosen.push_back({byDefault.m_contentType, std::move(names)});
        else known->m_contentIDs.insert(known->m_contentIDs.end(), names.begin(), names.end());
    }
    return chosen;
}

Routine ContentRequirements::LoadContentSet(std::string id, TrackZone zone) {
    StopRoutine(m_loadContentSetCoroutine);
    m_loadContentSetCoroutine = StartRoutine(Load(id.empty() ? std::string(DefaultContentSetID) : id, zone));
    // Wait for m_isDone, not for the routine, because another call of this function may stop and replace the routine.
    co_await Until([this] { return m_isDone; });
    EventDispatch::GenerateEvent("OnContentSetLoaded");
}

Routine ContentRequirements::LoadContentFor(TrackZone zone) {
    const std::string id = GetContentSetID(Carousel::FrontCharacterID(), zone);
    if (ShouldLoadContentSet(id, zone)) co_await LoadContentSet(id, zone);
}

Routine ContentRequirements::Load(std::string id, TrackZone zone) {
    m_error.clear();
    m_isDone = !ShouldLoadContentSet(id, zone);
    if (m_isDone) co_return;
    if (!TryGetContentSet(DefaultContentSetID)) QVOutput::LogError("There is no content set {}.", DefaultContentSetID);

    const std::vector<ContentSubset> subsets = ChooseContent(id, zone);
    std::size_t total = 0;
    for (const ContentSubset& subset : subsets) total += subset.m_contentIDs.size();

    m_activeContentSetID.clear(); // no content set is active until the new one has been loaded
    m_accumulatedProgress = 0;
    for (const ContentSubset& subset : subsets)
        co_await LoadContent(subset, float(subset.m_contentIDs.size()) / float(std::max<std::size_t>(total, 1)));

    if (m_error.empty() && !subsets.empty()) m_activeContentSetID = id;
    m_lastZoneOnContentLoad = zone;
    m_lastHasZoneExclusiveContent = HasZoneExclusiveContent(zone);
    m_isDone = true;
}

Routine ContentRequirements::LoadContent(ContentSubset subset, float share) {
    auto& [type, names] = subset;
    const Ref<ContentCatalogue> manager = ManagerOf(type);
    if (!manager) co_return;
    if (type == ContentType::Audio && std::ranges::count(names, AudioContentManager::DefaultCollection) == 0)
        names.emplace_back(AudioContentManager::DefaultCollection);

    manager->UnloadContent();
    const Result<> loaded = co_await manager->AwaitContent(names, [self = Ref(this), share](float progress) {
        if (self) self->m_downloadProgress = self->m_accumulatedProgress + share * progress;
    });
    m_accumulatedProgress += share;

    if (!loaded) PrepareErrorMessage(loaded.error());
    else if (type == ContentType::Enemy) co_await EnemyContentManager::Instance()->LoadEnemies(names);
    else if (type == ContentType::Audio) co_await AudioContentManager::Instance()->LoadAudioPrefabs(names);
}

void ContentRequirements::PrepareErrorMessage(std::string_view error) {
    if (!m_error.empty()) m_error += '\n';
    m_error += error;
}
