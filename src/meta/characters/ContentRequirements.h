#pragma once
#include "common/messages/Enumerations.h"
#include "core/systems/MonoSingleton.h"

// Loads the enemies and sounds of a run, and raises "OnContentSetLoaded". Lives in the game scene.
// Stand-in: there is only the default set, which has no bosses, and no content managers do the loading.
class ContentRequirements : public MonoSingleton<ContentRequirements> {
public:
    static constexpr std::string_view DefaultContentSetID = "default_content_set";

    std::string GetContentSetID(std::string_view /*characterID*/, TrackZone) const {
        return std::string(DefaultContentSetID);
    }
    bool IsActiveContentSet(std::string_view id) const { return id == m_activeContentSetID; }
    bool ShouldLoadContentSet(std::string_view id, TrackZone) const { return !IsActiveContentSet(id); }
    Routine LoadContentSet(std::string id, TrackZone zone);

    bool IsDone() const { return m_isDone; }
    bool IsDownloadRequired() const { return false; }
    float DownloadProgress() const { return 1; }
    const std::string& Error() const { return m_error; } // empty after a success

private:
    Routine LoadDefaultSet();
    RoutineOf<Ref<Object>> LoadTemplate(std::string bundle);

    std::vector<std::string> m_enemyBundles; // authored; each holds a template of its own name

    std::string m_activeContentSetID, m_error;
    bool m_isDone = false;

    DESCRIBE(ContentRequirements, MonoSingleton<ContentRequirements>, m_enemyBundles)
};
