#pragma once
#include "core/systems/ISystem.h"

// Can switch the back key off. Classes that implement this interface must also derive from Tracked.
class IBackButtonRequirement {
public:
    virtual ~IBackButtonRequirement() = default;
    virtual bool CanProcessBackButton() = 0;
};

// Offers each press of the back key to its listeners, until one of them handles it. The highest priority comes first,
// and within a priority the newest listener.
class BackButtonHandler : public PlainSystem {
public:
    using BackButtonListener = Callback<bool()>;
    static constexpr bool BackButtonProcessed = true, BackButtonNotProcessed = false;
    static constexpr int VeryLowPriority = 100, LowPriority = 200, MediumPriority = 300, HighPriority = 400,
                         VeryHighPriority = 500;

    BackButtonHandler();
    static BackButtonHandler& Instance();

    void AddBackButtonListener(BackButtonListener listener, int priority);
    void RemoveBackButtonListener(BackButtonListener listener, int priority);
    void AddBackButtonRequirement(Ref<IBackButtonRequirement> requirement);
    void RemoveBackButtonRequirement(Ref<IBackButtonRequirement> requirement);
    // The callback is called even if a BackButtonListener has already handled the press.
    void RegisterOnBackButton(Callback<void()> callback) { m_onBackButton.Add(callback); }
    void UnregisterOnBackButton(Callback<void()> callback) { m_onBackButton.Remove(callback); }

    bool CanProcessBackButton() const;
    void ProcessBackButton();
    void BackToExit(); // despite its name, only passes a press of the back key to the listeners

private:
    void Update();
    void Shutdown();
    void OfferPress() const;

    std::vector<Ref<IBackButtonRequirement>> m_backButtonRequirements;
    std::map<int, std::vector<BackButtonListener>> m_backButtonListeners; // by priority
    Listeners<> m_onBackButton;
};
