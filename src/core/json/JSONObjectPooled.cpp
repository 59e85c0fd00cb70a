#include "core/json/JSONDictionary.h"
#include "core/pools/ObjectPool.h"

namespace Quovell {
namespace {

// How many nodes of a kind are made when the first is needed.
template <class Node> constexpr int poolSize = 100;
template <> constexpr int poolSize<JSONBool> = 150;
template <> constexpr int poolSize<JSONLong> = 500;
template <> constexpr int poolSize<JSONString> = 1000;
template <> constexpr int poolSize<JSONArray> = 200;
template <> constexpr int poolSize<JSONHashtable> = 200;

}

template <class Node> JSONTree<Node> JSONObjectPooled<Node>::Spawn() {
    static const struct Prepared {
        Prepared() { ObjectPool<Node>::InitialisePool(poolSize<Node>); }
    } once;
    return JSONTree<Node>(ObjectPool<Node>::Spawn());
}

template <class Node> void JSONObjectPooled<Node>::Release() {
    Reset();
    ObjectPool<Node>::Despawn(static_cast<Node*>(this));
}

template class JSONObjectPooled<JSONBool>;
template class JSONObjectPooled<JSONLong>;
template class JSONObjectPooled<JSONDouble>;
template class JSONObjectPooled<JSONString>;
template class JSONObjectPooled<JSONArray>;
template class JSONObjectPooled<JSONHashtable>;
template class JSONObjectPooled<JSONDictionary>;

}
