#pragma once
#include "core/systems/ISystem.h"
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/MenuEnums.h"
#include <any>

namespace ZoltVrisk::Server {
class EventEffectInterstitial;
}

// Keeps a queue of dialogs, such as those of live events. When the player arrives on a menu page, shows the dialogs for
// that page one after the other, highest priority first.
class InterstitialManager : public PlainSystem {
public:
    InterstitialManager();

    // Queues a dialog, which opens the next time that the page `location` has fully appeared.
    void RequestLocalInterstitial(std::string_view dialogID, const std::any& parameters, MenuEnums location,
                                  int priority);
    // Shows the dialogs that belong to this page. If some dialogs of the previous page have not been shown yet, they
    // are shown when the player visits that page again.
    void ShowAllInterstitials(MenuEnums page);

private:
    struct InterstitialLocal : Tracked {
        std::string dialogID;
        std::any parameters;
        MenuEnums menuLocation{};
        int priority = 0;
    };
    // A dialog that waits to be shown. It was requested either by a live event (`effect`) or by another part of the
    // game (`local`).
    struct Interstitial {
        int priority;
        Ref<InterstitialLocal> local;
        Ref<ZoltVrisk::Server::EventEffectInterstitial> effect;
    };

    void Initialise();
    void Shutdown();
    std::vector<Interstitial> PopulateActiveInterstitials(MenuEnums page) const;
    Routine ShowInTurn(std::vector<Interstitial> queue, MenuEnums page);
    void Show(const Interstitial& interstitial);
    Routine RefreshAtEndOfFrame();
    void Event_EventAction(const Event& event, ZoltVrisk::Server::EventActions action);

    std::vector<std::unique_ptr<InterstitialLocal>> m_requestedLocalInterstitials;
    Ref<Running> m_showAllInterstitialsCoroutine, m_refreshEndOfFrameCoroutine;
};
