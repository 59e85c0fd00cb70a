#pragma once
#include "spare/core/statemachines/FSMStorage.h"

namespace Quovell {

// An object that state machines control. A class that implements this must also derive from Tracked.
class IFSMUser {
public:
    virtual ~IFSMUser() = default;
    virtual FSMStorage& Storage() = 0;
    virtual void DestroyUser() { Storage().Clear(); }

    template <class T> T& GetAs() { return dynamic_cast<T&>(*this); }
};

class FSMUser : public Tracked, public IFSMUser {
public:
    FSMUser() = default;
    explicit FSMUser(FSMStorage storage) : m_storage(std::move(storage)) {}
    FSMStorage& Storage() override { return m_storage; }

private:
    FSMStorage m_storage;
};

}
