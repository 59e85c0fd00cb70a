/*
 * Loads, edits, saves and deletes a custom performance profile kept as JSON. SavedProfile and
 * SavedAttribute mirror the profile for the file, with features named by their IDs. Save writes
 * these IDs, and LoadOrCreate looks them up among the assets to restore the references. File
 * errors are logged and not returned, so callers can't tell from the result that something failed.
 */
#include "spare/core/performance/PerformanceProfileCustom.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/performance/ScalablePerformance.h"
#include "core/systems/ProcessManager.h"
#include "engine/io/Files.h"

namespace Quovell {

REGISTER_TYPE(PerformanceProfileCustom);

namespace {

using QualityLevel = PerformanceProfile::QualityLevel;

struct SavedAttribute {
    std::string Feature;
    QualityLevel Level = QualityLevel::Medium;

    DESCRIBE(SavedAttribute, void, Feature, Level)
};

struct SavedProfile {
    std::string m_guid;
    std::vector<SavedAttribute> m_attributes;

    DESCRIBE(SavedProfile, void, m_guid, m_attributes)
};

// Goes through the assets until the first match and returns an empty reference if there is none.
Ref<ScalableFeature> FindFeature(std::string_view id) {
    for (const Ref<Asset>& asset : Asset::All())
        if (const auto feature = asset.As<ScalableFeature>(); feature && feature->ID == id) return feature;
    return {};
}

}

PerformanceProfileCustom& PerformanceProfileCustom::LoadOrCreate(std::string_view path, std::string name) {
    auto& profile = Asset::Make<PerformanceProfileCustom>(std::move(name));
    // A missing file is the normal case for a new profile, so nothing is logged and the profile
    // starts without saved attributes.
    if (!Files::Exists(path)) return profile;
    const Result<std::string> text = Files::ReadText(path);
    // A read error is passed on as a failed SavedProfile, so the check below covers both an
    // unreadable file and invalid JSON.
    const Result<SavedProfile> saved = text ? JSONRecord::Read<SavedProfile>(*text) : Failure(text.error());
    if (!saved) {
        QVOutput::LogError("The profile at {} cannot be read: {}", path, saved.error());
        return profile;
    }
    profile.SetGUID(saved->m_guid);
    for (const SavedAttribute& attribute : saved->m_attributes) {
        // An unknown feature is left out and the rest still loads. The next Save to the same path
        // then removes it from the file.
        if (const auto feature = FindFeature(attribute.Feature))
            profile.m_attributes.push_back({feature, attribute.Level});
        else QVOutput::LogError("The profile at {} names the unknown feature \"{}\".", path, attribute.Feature);
    }
    return profile;
}

void PerformanceProfileCustom::DeleteFrom(std::string_view path) {
    if (!Files::Exists(path)) return QVOutput::LogError("No saved profile found at {}", path);
    if (const Result<> deleted = Files::Delete(path); !deleted) QVOutput::LogError(deleted.error());
}

// Adds to the attributes that are already there and replaces none.
void PerformanceProfileCustom::SetAttributes(std::span<const Ref<ScalableFeature>> scalableFeatures) {
    for (const Ref<ScalableFeature>& feature : scalableFeatures) m_attributes.push_back({feature});
}

// The attribute must have a feature, because its ID is read without a check.
std::string PerformanceProfileCustom::GetAttributeSetting(const PerformanceAttribute& attribute) {
    return fmt::format("{} ({})", attribute.Feature->ID, engine::ToText(attribute.Level));
}

void PerformanceProfileCustom::UpdateAttribute(PerformanceAttribute& attribute) {
    using enum QualityLevel;
    constexpr QualityLevel cycle[] = {Medium, High, VeryHigh, VeryLow, Low};
    // The index of the level that follows. Low is at 4, so `next` is 5, past the end, and the
    // cycle starts again at Medium. A level that isn't in the list gives 6 and becomes Medium as
    // well.
    const std::size_t next = std::ranges::find(cycle, attribute.Level) - cycle + 1;
    attribute.Level = next < std::size(cycle) ? cycle[next] : Medium;
}

void PerformanceProfileCustom::Save(std::string_view path) const {
    SavedProfile saved{GetGUID()};
    // An attribute without a feature has no ID to store, so it is skipped.
    for (const PerformanceAttribute& attribute : m_attributes)
        if (attribute.Feature) saved.m_attributes.push_back({attribute.Feature->ID, attribute.Level});
    if (const Result<> written = Files::Write(path, JSONRecord::Write(saved)); !written)
        QVOutput::LogError(written.error());
}

void PerformanceProfileCustom::UpdateAndSaveProfile(std::string_view path) const {
    // The profile is selected by its name before it is saved, so it is selected even if writing
    // the file fails.
    ProcessManager::GetSystem<ScalablePerformance>()->SetPerformanceProfile(Name());
    Save(path);
}

}
