/*
 * Holds requests for dialogs until their page is shown, then passes them to the DialogStack,
 * highest priority first.
 */
#include "online/liveevents/InterstitialManager.h"

#include "app/stacks/DialogStack.h"

void InterstitialManager::RequestLocalInterstitial(std::string_view dialogID, const std::any& parameters,
                                                   MenuEnums location, int priority) {
    // Requests of equal priority are kept side by side, in the order in which they were inserted.
    m_requests.emplace(priority, Request{std::string(dialogID), parameters, location});
}

void InterstitialManager::ShowAllInterstitials(MenuEnums page) {
    // The queue is emptied before the walk, so a request made while a dialog opens goes into the
    // new queue and waits for the next call. Requests for other pages are put back with their
    // priority.
    for (const auto& [priority, request] : std::exchange(m_requests, {})) {
        if (request.location == page) DialogStack::ShowDialog(request.dialogID, request.parameters);
        else m_requests.emplace(priority, request);
    }
}
