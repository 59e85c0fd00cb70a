#pragma once
#include "services/adverts/providers/AdControllers.h"

// A network's own code reports in messages by name, each with one text whose fields are parted by "|". These read them
// and hand them to their controller. One with the wrong number of fields, or an unreadable revenue, is dropped.
namespace Quovell::Advertisement {

class AdListener : public Component {
public:
    // On an object named like the class, below the advert system's own. None without that system.
    template <std::derived_from<AdListener> T> static Ref<T> Create() {
        return Ref<AdListener>(CreateBelow(Host(), T::s_type)).As<T>();
    }
    // Below the listener of the other class. None unless there is exactly one such.
    template <std::derived_from<AdListener> Parent, std::derived_from<AdListener> T> static Ref<T> Create() {
        return Ref<AdListener>(CreateBelow(OnlyOneBelow(Host(), Parent::s_type), T::s_type)).As<T>();
    }
    template <class T> static void Destroy() { Destroy(OnlyOneBelow(Host(), T::s_type)); }
    template <class Parent, class T> static void Destroy() {
        Destroy(OnlyOneBelow(OnlyOneBelow(Host(), Parent::s_type), T::s_type));
    }

protected:
    void SetController(Ref<IAdController> controller); // once
    bool IsSetup() const;                              // logs if it is not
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

// Its subclasses know their network's messages.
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
#pragma clang diagnostic ignored "-Woverloaded-virtual" // the message is named like a hook of all components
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
