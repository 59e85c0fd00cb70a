#include "meta/store/StoreContent.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"

REGISTER_TYPE(StoreContent);

void StoreContent::OnStart() {
    LoadEvent::RegisterInterest(this, &StoreContent::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("NQStorePlugin_Started", this, &StoreContent::Event_NQStorePlugin_Started);
}

void StoreContent::Event_NQStorePlugin_Started() {
    m_storeInitialised = true;
    EventDispatch::GenerateEvent("OnStoreInitialised");
}
