#pragma once
#include "core/systems/ISystem.h"

// Something that can keep the back key from being handled at all. Whatever carries it is also Tracked.
class IBackButtonRequirement {
public:
    virtual ~IBackButtonRequirement() = default;
    virtual bool CanProcessBackButton() = 0;
};

// Offers each press of the back key to its listeners until one consumes it: the highest priority first, and within one
// the latest. A system of the application.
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
    // These hear of every press, consumed or not.
    void RegisterOnBackButton(Callback<void()> callback) { m_onBackButton.Add(callback); }
    void UnregisterOnBackButton(Callback<void()> callback) { m_onBackButton.Remove(callback); }

    bool CanProcessBackButton() const;
    void ProcessBackButton();
    void BackToExit(); // the key has been pressed

private:
    void Update();
    void Shutdown();
    void OfferPress() const;

    std::vector<Ref<IBackButtonRequirement>> m_backButtonRequirements;
    std::map<int, std::vector<BackButtonListener>> m_backButtonListeners; // by priority
    Listeners<> m_onBackButton;
};
