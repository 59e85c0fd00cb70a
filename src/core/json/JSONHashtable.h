#pragma once
#include "core/json/JSONMap.h"

namespace Quovell {

// A JSON object: a node that owns nodes by text keys.
class JSONHashtable final : public JSONMap<JSONHashtable, std::string> {
public:
    static constexpr int poolSize = 200;

    void Encode(std::string& json) const override;
    JSONTree<> Clone() const override;

private:
    void Reset() override { m_container.clear(); }
};

template <class Node, class StoredKey> JSONHashtable* JSONMap<Node, StoredKey>::GetObject(Key key) const {
    return dynamic_cast<JSONHashtable*>(Get(key));
}

}

using Quovell::JSONHashtable;
