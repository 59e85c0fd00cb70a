/*
 * Pauses the top bar's currency animation when constructed and resumes it when destroyed.
 */
#include "menus/frame/CurrencyPause.h"
#include "menus/frame/TopRingBarOverlay.h"

CurrencyPause::CurrencyPause() : m_topBar(TopRingBarOverlay::Instance()) {
    if (m_topBar) m_topBar->PauseCurrencyAnimation(true);
}

CurrencyPause::~CurrencyPause() {
    if (m_topBar) m_topBar->PauseCurrencyAnimation(false);
}
