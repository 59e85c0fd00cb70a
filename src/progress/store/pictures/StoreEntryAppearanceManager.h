#pragma once
#include "common/PaymentMethod.h"
#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"
#include <string_view>
#include <vector>

namespace engine {
class Sprite;
}

class ButtonState;

ENUMERATION(StoreEntryButtonState, None, RealCurrency, VirtualCurrency, UnaffordableCurrency, Download, Video)

// The icons of the currencies, and the templates of the buttons with which the player buys things.
class StoreEntryAppearanceManager : public MonoSingleton<StoreEntryAppearanceManager> {
public:
    // Returns the template of a button. Returns null for a video button: use GetNewVideoInstance for that.
    Ref<ButtonState> GetButtonStateForCurrency(StoreEntryButtonState state) const;
    ButtonState& GetNewVideoInstance(Object& parent, bool worldPositionStays,
                                     std::string_view storeEntryIdentifier) const;

    // Returns null if `method` isn't a currency of the game.
    Ref<Sprite> GetVirtualCurrencySprite(PaymentMethod method) const { return IconsOf(method).icon; }
    Ref<Sprite> GetVirtualCurrencyBaseBundleSprite(PaymentMethod method) const {
        return IconsOf(method).baseBundleIcon;
    }
    Ref<Sprite> XpIcon() const { return m_xpIcon; }
    Ref<Sprite> WatchVideoIcon() const { return m_watchVideoIcon; }

private:
    struct CurrencyIcons {
        PaymentMethod method = PaymentMethod::None;
        Ref<Sprite> icon, baseBundleIcon;

        DESCRIBE(CurrencyIcons, void, method, icon, baseBundleIcon)
    };

    CurrencyIcons IconsOf(PaymentMethod method) const;

    std::vector<CurrencyIcons> m_currencies;
    Ref<Sprite> m_xpIcon, m_watchVideoIcon;
    Ref<ButtonState> m_realCurrencyEntry, m_virtualCurrencyEntry, m_unaffordableCurrencyEntry, m_downloadEntry,
        m_videoEntry;

    DESCRIBE(StoreEntryAppearanceManager, MonoSingleton<StoreEntryAppearanceManager>, m_currencies, m_xpIcon,
             m_watchVideoIcon, m_realCurrencyEntry, m_virtualCurrencyEntry, m_unaffordableCurrencyEntry,
             m_downloadEntry, m_videoEntry)
};
