#pragma once

// Data that can check itself, and logs what is wrong with it.
class IValidatable {
public:
    virtual void Validate() = 0;

protected:
    ~IValidatable() = default;
};
