/*
 * Takes nodes from one ObjectPool per node class and gives them back. Release calls Reset before
 * Despawn, so that a node enters the pool without its former content.
 */
#include "core/json/JSONDictionary.h"
#include "core/pools/ObjectPool.h"

namespace Quovell {

template <class Node> JSONTree<Node> JSONObjectPooled<Node>::Spawn() {
    // A static local is initialised once, on the first call, even if several threads arrive
    // together.
    static const struct Prepared {
        Prepared() { ObjectPool<Node>::InitialisePool(Node::poolSize); }
    } once;
    return JSONTree<Node>(ObjectPool<Node>::Spawn());
}

template <class Node> void JSONObjectPooled<Node>::Release() {
    Reset();
    ObjectPool<Node>::Despawn(static_cast<Node*>(this));
}

// Compiles the pools only here, not in each file that uses JSON.
template class JSONObjectPooled<JSONBool>;
template class JSONObjectPooled<JSONLong>;
template class JSONObjectPooled<JSONDouble>;
template class JSONObjectPooled<JSONString>;
template class JSONObjectPooled<JSONArray>;
template class JSONObjectPooled<JSONHashtable>;
template class JSONObjectPooled<JSONDictionary>;

}
