#include "app/loading/LoadingScreenHints.h"
#include "app/loading/HintList.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LocalisedUIString.h"
#include "common/saves/PropertyStore.h"
#include "common/ui/motion/QVPop.h"

REGISTER_TYPE(LoadingScreenHints);

namespace {

constexpr std::string_view indexProperty = "LoadingHintsIndex";

}

void LoadingScreenHints::OnCreate() {
    LoadEvent::RegisterInterest(this, &LoadingScreenHints::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &LoadingScreenHints::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("OnAllAssetsLoaded", this, &LoadingScreenHints::Event_OnAllAssetsLoaded);
    // If the save is already loaded, the event OnGameDataLoaded isn't sent again, so call its handler here.
    if (PropertyStore::IsSaveGameLoaded()) Event_OnGameDataLoaded(PropertyStore::GetActiveProperties());
}

void LoadingScreenHints::OnEnable() {
    HideHint();
    if (m_gameDataLoaded) ShowHint();
}

void LoadingScreenHints::ShowHint() {
    const std::vector<HintList::HintData>& hints = m_hintList->Hints();
    for (std::size_t tried = 0; tried < hints.size(); ++tried) {
        const HintList::HintData& hint = hints[m_index % hints.size()];
        m_index = int((m_index % hints.size() + 1) % hints.size());
        if (!hint.IsAllowed()) continue;
        m_showHint = true;
        m_hintLabel->SetIdentifier(TextId(hint.hint));
        m_hintSprite = hint.sprite;
        return;
    }
}

void LoadingScreenHints::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_index = std::max(properties.GetInt(indexProperty), 0);
    m_gameDataLoaded = true;
    if (Active()) ShowHint(); // if the object is inactive, OnEnable will show a hint later
}

void LoadingScreenHints::Event_OnGameDataSaveRequest() { PropertyStore::Store(indexProperty, m_index); }

void LoadingScreenHints::Event_OnAllAssetsLoaded() {
    if (!m_popper || !m_popper->Active()) return HideHint();
    m_popper->OnUnpopFinished().Remove(Bind<&LoadingScreenHints::HideHint>(this));
    m_popper->OnUnpopFinished().Add(Bind<&LoadingScreenHints::HideHint>(this));
    m_popper->UnPop();
}
