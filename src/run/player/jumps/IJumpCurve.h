#pragma once

// The height of a jump as a function of time.
class IJumpCurve {
public:
    virtual float JumpDuration() const = 0;
    virtual float CalculateHeight(float time) const = 0;

protected:
    ~IJumpCurve() = default;
};
