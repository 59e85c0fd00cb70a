#pragma once
#include "core/systems/ISystem.h"
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/MenuEnums.h"
#include <any>

namespace ZoltVrisk::Server {
class EventEffectInterstitial;
}

// Shows the dialogs that wait for a page when the player arrives there: those that the game has asked for and those of
// live events, one at a time and the highest priority first. A system of the application.
class InterstitialManager : public PlainSystem {
public:
    InterstitialManager();

    // The dialog waits until that page has been shown, which may be in this very arrival.
    void RequestLocalInterstitial(std::string_view dialogID, const std::any& parameters, MenuEnums location,
                                  int priority);
    // What the last page has not shown yet waits for its next visit.
    void ShowAllInterstitials(MenuEnums page);

private:
    struct InterstitialLocal : Tracked {
        std::string dialogID;
        std::any parameters;
        MenuEnums menuLocation{};
        int priority = 0;
    };
    // One of the two, or neither once it has gone.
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
