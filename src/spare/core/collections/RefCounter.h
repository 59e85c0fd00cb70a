#pragma once

namespace Quovell {

// Counts the users of a value. A subclass can create the value for the first user and release it after the last one.
template <class T> class RefCounter {
public:
    virtual ~RefCounter() = default;

    int RefCount() const { return m_refCount; }
    T& Acquire() {
        if (m_refCount == 0) OnFirstAcquire();
        ++m_refCount;
        return m_reference;
    }
    void Release() {
        if (m_refCount > 0 && --m_refCount == 0) OnLastRelease();
    }

protected:
    virtual void OnFirstAcquire() {}
    virtual void OnLastRelease() {}

    T m_reference{};

private:
    int m_refCount = 0;
};

}
