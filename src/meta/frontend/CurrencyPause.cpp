#include "meta/frontend/CurrencyPause.h"
#include "meta/frontend/TopRingBarOverlay.h"

CurrencyPause::CurrencyPause() : m_topBar(TopRingBarOverlay::Instance()) {
    if (m_topBar) m_topBar->PauseCurrencyAnimation(true);
}

CurrencyPause::~CurrencyPause() {
    if (m_topBar) m_topBar->PauseCurrencyAnimation(false);
}
