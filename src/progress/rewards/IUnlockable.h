#pragma once

// Something that the player's level unlocks.
class IUnlockable {
public:
    virtual bool IsUnlocked() const = 0;
    virtual void Unlock() = 0;
    virtual void Lock() = 0;

protected:
    ~IUnlockable() = default;
};
