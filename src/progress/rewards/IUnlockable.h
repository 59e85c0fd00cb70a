#pragma once

// What the player's level opens.
class IUnlockable {
public:
    virtual bool IsUnlocked() const = 0;
    virtual void Unlock() = 0;
    virtual void Lock() = 0;

protected:
    ~IUnlockable() = default;
};
