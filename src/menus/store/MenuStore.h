#pragma once

#include "shell/stacks/MenuRoot.h"

namespace engine {
class ScrollView;
}

// The frame of the store page. While it shows, the banner advert and the top bar's ways into the store are gone.
class MenuStore : public MenuRoot {
protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    static bool ShouldShowStoreButton();

    Ref<ScrollView> m_scrollRect; // authored

    bool m_bannerAdWasShowing = false;

    DESCRIBE(MenuStore, MenuRoot, m_scrollRect)
};
