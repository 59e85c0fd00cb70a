#pragma once
#include "core/json/IJsonObject.h"

namespace Quovell {

// The base of the node class `Node`, whose spare nodes wait in a pool of their own. A node may also be a plain
// variable: the pool then ignores it.
template <class Node> class JSONObjectPooled : public IJsonObject {
public:
    static constexpr int poolSize = 100; // so many are made when the first is needed, unless the node says otherwise

    static JSONTree<Node> Spawn(); // an empty node
    void Release() final;

protected:
    // Empties the node but keeps its memory. Children go back last first, so that the pools hand them out in the same
    // order next time, and a text of the same form finds all the room that it needs.
    virtual void Reset() = 0;
};

}
