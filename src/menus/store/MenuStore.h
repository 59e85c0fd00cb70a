#pragma once

#include "shell/stacks/MenuRoot.h"

namespace engine {
class ScrollView;
}

// The store page. While the page is shown, the banner advert is hidden, and the buttons in the top bar that lead to the
// store are disabled.
class MenuStore : public MenuRoot {
protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    static bool ShouldShowStoreButton();

    Ref<ScrollView> m_scrollRect;

    bool m_bannerAdWasShowing = false;

    DESCRIBE(MenuStore, MenuRoot, m_scrollRect)
};
