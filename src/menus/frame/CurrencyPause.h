#pragma once
#include "core/Engine.h"

class TopRingBarOverlay;

// Scope guard: as long as it exists, the currency numbers in the top bar don't change.
class [[nodiscard]] CurrencyPause {
public:
    CurrencyPause();
    CurrencyPause(const CurrencyPause&) = delete;
    ~CurrencyPause();

private:
    Ref<TopRingBarOverlay> m_topBar;
};
