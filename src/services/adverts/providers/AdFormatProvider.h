#pragma once
#include "services/adverts/AdFormats.h"
#include "services/adverts/providers/AdControllers.h"
#include "services/adverts/providers/AdProviderContext.h"

namespace Quovell::Advertisement {

// Provides adverts of one format, such as banners, and turns the reports of the advert network into events of the
// AdCallback. Disabled when created. Owned by an AdProvider.
class AdFormatProvider : public Tracked, public IAdFormatProviderController {
public:
    AdFormatType GetAdFormatType() const { return m_adFormatType; }
    std::string LogPrefix() const override;

    bool IsEnabled() const { return m_isEnabled; }
    void Enable(); // without effect if required game data is missing
    void Disable();
    Routine PreAdProviderInitialisation() { return InternalPreAdProviderInitialisation(); }
    Routine Initialise() { return InternalInitialise(); }
    void Deinitialise() { InternalDeinitialise(); }
    void Shutdown() { InternalShutdown(); }

    void Shown() override;
    void Hidden() override;
    void Loaded(Text adNetwork) override;
    void LoadFailed(Text errorCode, Text errorMessage) override;
    void Clicked() override;
    void Error(Text errorCode, Text errorMessage) override;
    void Revenue(double revenue, Text revenuePrecision, Text networkName) override;

protected:
    AdFormatProvider(AdFormatType format, const AdProviderSetup& setup, const Type& gameDataType);

    Ref<GameData> GetGameData() const { return m_gameData; }
    AdCallback& Hub() const { return m_setup.callback; }
    AdProviderType Provider() const { return m_setup.type; }

    virtual Routine InternalPreAdProviderInitialisation() { co_return; }
    virtual Routine InternalInitialise() { co_return; }
    virtual void InternalDeinitialise() {}
    virtual void InternalShutdown() {}
    virtual void InternalEnable() {}
    virtual void InternalDisable() {}
    // InternalOnShown is called right after the event AdCallback::OnShown, InternalOnHidden after OnHidden, and so on.
    virtual void InternalOnShown() {}
    virtual void InternalOnHidden() {}
    virtual void InternalOnLoaded(const AdFormatProviderInfo&) {}
    virtual void InternalOnLoadFailed(Text /*errorCode*/, Text /*errorMessage*/) {}
    virtual void InternalOnClicked() {}
    virtual void InternalOnError(Text /*errorCode*/, Text /*errorMessage*/) {}

    const AdProviderSetup& m_setup;

private:
    const AdFormatType m_adFormatType;
    const Ref<GameData> m_gameData;
    const bool m_needsGameData;
    bool m_isEnabled = false;
};

}
