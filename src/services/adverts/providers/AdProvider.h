#pragma once
#include "services/adverts/AdFormats.h"
#include "services/adverts/providers/AdControllers.h"
#include "services/adverts/providers/AdProviderContext.h"

namespace Quovell::Advertisement {

class AdFormatProvider;

// A source of adverts. Owns an AdFormatProvider for each format that the configuration assigns to it, and enables those
// that the settings allow. Owned by the QVAdvertisement.
class AdProvider : public Tracked, public IAdProviderController {
public:
    using FormatClass = std::unique_ptr<AdFormatProvider> (*)(const AdProviderSetup& setup);
    using FormatClasses = std::map<AdFormatType, FormatClass>;
    template <class T> static std::unique_ptr<AdFormatProvider> Format(const AdProviderSetup& setup) {
        return std::make_unique<T>(setup);
    }

    ~AdProvider() override;

    AdProviderType GetAdProviderType() const { return m_setup.type; }
    std::string LogPrefix() const override;
    // Logs an error and returns null if this provider doesn't serve the format.
    Ref<AdFormatProvider> GetAdFormatProviderHandler(AdFormatType format) const;

    // The provider counts as initialised once its network has called InitialisationFinished, which may be after this
    // routine has ended.
    Routine Initialise(PreConfig preConfig);
    void Deinitialise();
    void Shutdown();

    void InitialisationFinished() override { m_state = State::Initialised; }
    void ImpressionSuccess(Text monetizationNetwork, double eventRevenue, Text revenueCurrency) override;

protected:
    AdProvider(const AdProviderContext& context, const FormatClasses& adFormatClassTypes,
               const Type& gameDataType = GameData::s_type);

    bool IsInitialised() const { return m_state == State::Initialised; }
    Ref<GameData> GetGameData() const { return m_gameData; }

    virtual Routine InternalInitialise(PreConfig preConfig) = 0;
    virtual void InternalDeinitialise() = 0;
    virtual void InternalShutdown() = 0;
    virtual void InternalOnAdFormatEnableUpdate(AdFormatType) {}

    const AdProviderSetup m_setup;

private:
    enum class State { Created, Initialising, Initialised };

    AdFormatProvider* Find(AdFormatType format) const;
    void OnAdFormatEnableUpdated(AdFormatType format);

    const Ref<GameData> m_gameData;
    std::vector<std::unique_ptr<AdFormatProvider>> m_adFormatProviderHandlers;
    State m_state = State::Created;
};

}
