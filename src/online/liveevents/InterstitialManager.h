#pragma once
#include "app/stacks/MenuEnums.h"
#include "core/systems/ISystem.h"
#include <any>

// Queues announcements between pages. A system of the application.
// Stand-in: live events bring none; there are only the dialogs that the game asks for itself, and all of them show.
class InterstitialManager : public PlainSystem {
public:
    // The dialog waits until that page has been shown, which may be in this very arrival.
    void RequestLocalInterstitial(std::string_view dialogID, const std::any& parameters, MenuEnums location,
                                  int priority);
    void ShowAllInterstitials(MenuEnums page);

private:
    struct Request {
        std::string dialogID;
        std::any parameters;
        MenuEnums location;
    };

    std::multimap<int, Request, std::greater<>> m_requests; // by priority
};
