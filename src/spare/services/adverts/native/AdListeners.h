#pragma once
#include "services/adverts/providers/AdControllers.h"

// Components that pass messages from the native code of an advert network on to a controller. The fields of a message
// are separated by "|". Invalid messages are ignored.
namespace Quovell::Advertisement {

class AdListener : public Component {
public:
    // Creates a listener on a new object, which becomes a child of the advert system's object. Returns null if there is
    // no advert system.
    template <std::derived_from<AdListener> T> static Ref<T> Create() {
        return Ref<AdListener>(CreateBelow(Host(), T::s_type)).As<T>();
    }
    // Creates a listener on a new object, which becomes a child of the Parent listener's object. Returns null unless
    // there is exactly one listener of type Parent.
    template <std::derived_from<AdListener> Parent, std::derived_from<AdListener> T> static Ref<T> Create() {
        return Ref<AdListener>(CreateBelow(OnlyOneBelow(Host(), Parent::s_type), T::s_type)).As<T>();
    }
    template <class T> static void Destroy() { Destroy(OnlyOneBelow(Host(), T::s_type)); }
    template <class Parent, class T> static void Destroy() {
        Destroy(OnlyOneBelow(OnlyOneBelow(Host(), Parent::s_type), T::s_type));
    }

protected:
    void SetController(Ref<IAdController> controller); // can only be called once
    bool IsSetup() const;                              // logs an error if there is no controller
    template <class T> Ref<T> Controller() const { return m_adController.As<T>(); }

private:
    static Ref<Object> Host();
    static Ref<Object> OnlyOneBelow(Ref<Object> parent, const Type& type);
    static AdListener* CreateBelow(Ref<Object> parent, const Type& type);
    static void Destroy(Ref<Object> listener);

    Ref<IAdController> m_adController;

    DESCRIBE(AdListener, Component)
};

class AdProviderListener : public AdListener {
public:
    void Setup(Ref<IAdProviderController> controller) { SetController(controller); }

    void OnInitialisationFinished();
    void OnImpressionSuccess(std::string_view revenueNetworkCurrency);

    DESCRIBE(AdProviderListener, AdListener, OnInitialisationFinished, OnImpressionSuccess)
};

// Base class for listeners that receive the messages of one particular advert network.
class MediatedAdNetworkListener : public AdListener {
public:
    void Setup(Ref<IAdController> controller) { SetController(controller); }

    DESCRIBE(MediatedAdNetworkListener, AdListener)
};

class AdFormatProviderListener : public AdListener {
public:
    void Setup(Ref<IAdFormatProviderController> controller) { SetController(controller); }

    void OnShown();
    void OnHidden();
    void OnClicked();
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Woverloaded-virtual" // Component also has a function OnLoaded
    void OnLoaded(std::string_view network);
#pragma clang diagnostic pop
    void OnLoadFailed(std::string_view codeAndMessage);
    void OnError(std::string_view codeAndMessage);
    void OnRevenue(std::string_view revenuePrecisionNetwork);

protected:
    Ref<IAdFormatProviderController> Format() const { return Controller<IAdFormatProviderController>(); }

    DESCRIBE(AdFormatProviderListener, AdListener, OnShown, OnHidden, OnClicked, OnLoaded, OnLoadFailed, OnError,
             OnRevenue)
};

class RewardedVideoProviderListener : public AdFormatProviderListener {
public:
    void OnReceivedReward(std::string_view isSuccess);

    DESCRIBE(RewardedVideoProviderListener, AdFormatProviderListener, OnReceivedReward)
};

}
