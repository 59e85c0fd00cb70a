#pragma once

#include "core/systems/MonoSingleton.h"
#include "shell/stacks/MenuEnums.h"
#include <string>
#include <vector>

// Shows a dialog with the news of a release, once, to players who have played before. Lives in the interface scene.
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

    std::vector<std::string> m_dialogEnabledInVersions, m_dialogDisabledInVersions;

    bool m_requested = false;

    DESCRIBE(NewContentManager, MonoSingleton<NewContentManager>, m_dialogEnabledInVersions, m_dialogDisabledInVersions)
};
