#pragma once
#include "core/Engine.h"

class TopRingBarOverlay;

// Holds the numbers of the top bar's wallets for as long as it lives, if there is a top bar.
class [[nodiscard]] CurrencyPause {
public:
    CurrencyPause();
    CurrencyPause(const CurrencyPause&) = delete;
    ~CurrencyPause();

private:
    Ref<TopRingBarOverlay> m_topBar;
};
