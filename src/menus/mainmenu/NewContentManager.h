#pragma once

#include <string>
#include <vector>

#include "core/systems/MonoSingleton.h"
#include "shell/stacks/MenuEnums.h"

// Tells a returning player, once, what a release has brought. A new player is spared. Lives in the interface scene.
class NewContentManager : public MonoSingleton<NewContentManager> {
public:
    static constexpr std::string_view LastViewContentVersion = "Last New Content Version Seen";
    static constexpr std::string_view NewContentDialogID = "New Content Dialog";

    bool HasViewed() const;
    bool IsViewingRestricted() const;
    bool WillShowDialog() const;

protected:
    void OnCreate() override;

private:
    void MarkAsViewed() const;
    void Event_MenuEnteringPage(MenuEnums page);
    void Event_OnDialogShown();

    // Authored: the releases that have news, and the versions of the game that keep quiet about them
    std::vector<std::string> m_dialogEnabledInVersions, m_dialogDisabledInVersions;

    bool m_requested = false;

    DESCRIBE(NewContentManager, MonoSingleton<NewContentManager>, m_dialogEnabledInVersions, m_dialogDisabledInVersions)
};
