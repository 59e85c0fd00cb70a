#pragma once
#include "common/messages/Enumerations.h"
#include "core/systems/MonoSingleton.h"

class ContentCatalogue;

// Knows the content sets, each of which names the enemies, bosses and sounds of a run. It picks the one for a character
// and a zone, has the content managers load it, and raises "OnContentSetLoaded". Lives in the game scene.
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
        TrackZone m_exclusiveToZone = TrackZone::Invalid; // or for any zone
        std::vector<ContentSubset> m_subsets;

        DESCRIBE(ContentSet, void, m_contentSetID, m_exclusiveToZone, m_subsets)
    };

    // It says which types are loaded and in which order, and fills in those that another set leaves out.
    static constexpr std::string_view DefaultContentSetID = "default_content_set";

    // That of a live event, else the character's own, else the default.
    std::string GetContentSetID(std::string_view characterID, TrackZone zone) const;
    bool IsActiveContentSet(std::string_view id) const { return id == m_activeContentSetID; }
    bool ShouldLoadContentSet(std::string_view id, TrackZone zone) const;
    // In the place of a load that is under way.
    Routine LoadContentSet(std::string id, TrackZone zone);
    // That of the present character in this zone, unless it is in.
    Routine LoadContentFor(TrackZone zone);

    // Of the last load
    bool IsDone() const { return m_isDone; }
    bool IsDownloadRequired() const { return false; } // bundles come as they are needed, without asking
    float DownloadProgress() const { return m_downloadProgress; }
    const std::string& Error() const { return m_error; } // one a line; empty after a success

    // The definitions. An unknown set is for any zone and has no subsets.
    const ContentSet* TryGetContentSet(std::string_view id) const;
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

    std::vector<ContentSet> m_contentSetDefinitions; // authored

    std::string m_activeContentSetID; // the last that was loaded without an error
    TrackZone m_lastZoneOnContentLoad = TrackZone::Invalid;
    bool m_lastHasZoneExclusiveContent = false;

    Ref<Running> m_loadContentSetCoroutine;
    bool m_isDone = false;
    float m_downloadProgress = 0, m_accumulatedProgress = 0; // the second of the types that are in
    std::string m_error;

    DESCRIBE(ContentRequirements, MonoSingleton<ContentRequirements>, m_contentSetDefinitions)
};
