#pragma once

// Base of data classes that can check their own contents. Validate logs every mistake it finds.
class IValidatable {
public:
    virtual void Validate() = 0;

protected:
    ~IValidatable() = default;
};
