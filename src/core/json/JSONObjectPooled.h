#pragma once
#include "core/json/IJsonObject.h"

namespace Quovell {

// Base class of the node class `Node`, with a pool of unused nodes. Nodes that are local variables never enter the
// pool.
template <class Node> class JSONObjectPooled : public IJsonObject {
public:
    // The number of nodes that are created when the first one is needed. Node classes can define their own number.
    static constexpr int poolSize = 100;

    static JSONTree<Node> Spawn(); // returns an empty node
    void Release() final;

protected:
    // Empties the node, but keeps its memory. Overrides should release the last child first: the pool is a stack, so
    // the children are then reused in their original order.
    virtual void Reset() = 0;
};

}
