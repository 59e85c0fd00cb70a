#pragma once
#include "common/messages/TrackZone.h"
#include "core/systems/MonoSingleton.h"

class ContentCatalogue;

// Chooses and loads the content set for a run: its enemies, bosses and sounds. Then raises "OnContentSetLoaded". Lives
// in the game scene.
class ContentRequirements : public MonoSingleton<ContentRequirements> {
public:
    ENUMERATION(ContentType, Enemy, Powerup, Obstacle, Boss, Audio)
    using Names = std::vector<std::string>;

    struct ContentSubset {
        ContentType m_contentType = ContentType::Enemy;
        Names m_contentIDs;

        DESCRIBE(ContentSubset, void, m_contentType, m_contentIDs)
    };
    struct ContentSet {
        std::string m_contentSetID;
        TrackZone m_exclusiveToZone = TrackZone::Invalid; // Invalid means any zone
        std::vector<ContentSubset> m_subsets;

        DESCRIBE(ContentSet, void, m_contentSetID, m_exclusiveToZone, m_subsets)
    };

    // The default set decides which types of content are loaded, and in which order. If another set lacks a type, the
    // content of the default set is used.
    static constexpr std::string_view DefaultContentSetID = "default_content_set";

    // Returns the first content set that is allowed in this zone: the set of a live event, the character's own set, or
    // the default set.
    std::string GetContentSetID(std::string_view characterID, TrackZone zone) const;
    bool IsActiveContentSet(std::string_view id) const { return id == m_activeContentSetID; }
    bool ShouldLoadContentSet(std::string_view id, TrackZone zone) const;
    // If another load is still running, stops it.
    Routine LoadContentSet(std::string id, TrackZone zone);
    // Loads the enemies, bosses and sounds for the current character in this zone, unless they are already loaded.
    Routine LoadContentFor(TrackZone zone);

    // True when the most recent call of LoadContentSet has finished loading, even if there were errors.
    bool IsDone() const { return m_isDone; }
    // Always false: bundles are downloaded when they are needed, without asking the player.
    bool IsDownloadRequired() const { return false; }
    float DownloadProgress() const { return m_downloadProgress; }
    // The errors of the most recent call of LoadContentSet, one per line. Empty after a success.
    const std::string& Error() const { return m_error; }

    const ContentSet* TryGetContentSet(std::string_view id) const;
    // Returns the only zone in which the content set is used. Returns Invalid if the set is for any zone, or if there
    // is no such set.
    TrackZone GetExclusiveToZone(std::string_view id) const;
    bool HasZoneExclusiveContent(TrackZone zone) const;
    std::span<const ContentSubset> GetContentSubSets(std::string_view id) const;
    static Names GetContentIds(ContentType type, std::span<const ContentSubset> subsets);
    static Names GetBundleNamesForSubSet(const ContentSubset& subset);

private:
    static Ref<ContentCatalogue> ManagerOf(ContentType type);
    std::string_view GetEventContentSetID(TrackZone zone) const;
    std::vector<ContentSubset> ChooseContent(std::string_view id, TrackZone zone) const;
    Routine Load(std::string id, TrackZone zone);
    Routine LoadContent(ContentSubset subset, float share);
    void PrepareErrorMessage(std::string_view error);

    std::vector<ContentSet> m_contentSetDefinitions;

    std::string m_activeContentSetID; // empty while a set is loading, and after an error
    TrackZone m_lastZoneOnContentLoad = TrackZone::Invalid;
    bool m_lastHasZoneExclusiveContent = false;

    Ref<Running> m_loadContentSetCoroutine;
    bool m_isDone = false;
    // Progress of loading, from 0 to 1. m_accumulatedProgress only counts types of content that are completely loaded.
    float m_downloadProgress = 0, m_accumulatedProgress = 0;
    std::string m_error;

    DESCRIBE(ContentRequirements, MonoSingleton<ContentRequirements>, m_contentSetDefinitions)
};
