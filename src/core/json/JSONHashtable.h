#pragma once
#include "core/json/JSONMap.h"

namespace Quovell {

// A JSON object: a node with child nodes, each with a text as its key.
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
