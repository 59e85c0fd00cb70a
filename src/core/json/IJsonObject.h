#pragma once
#include <concepts>
#include <memory>
#include <string>

namespace Quovell {

class IJsonObject;
template <class Node = IJsonObject> class JSONTree;

// A node of a JSON tree; its parent or a JSONTree owns it. JSON's null is no node at all.
class IJsonObject {
public:
    IJsonObject() = default;
    IJsonObject(const IJsonObject&) = delete;
    IJsonObject& operator=(const IJsonObject&) = delete;
    virtual ~IJsonObject() = default;

    // Appends its JSON text, which is pure ASCII.
    virtual void Encode(std::string& json) const = 0;
    virtual JSONTree<> Clone() const = 0;
    // Gives it and all below it back to the pools. A JSONTree does this by itself.
    virtual void Release() = 0;
};

struct JSONReleaser {
    void operator()(IJsonObject* node) const { node->Release(); }
};

// Owns a node with all below it, or nothing, and releases it when it goes. A copy is a clone: move it where you can.
template <class Node> class JSONTree : public std::unique_ptr<Node, JSONReleaser> {
    using Owner = std::unique_ptr<Node, JSONReleaser>;

public:
    JSONTree() = default;
    JSONTree(std::nullptr_t) {}
    explicit JSONTree(Node* node) : Owner(node) {}
    JSONTree(JSONTree&&) = default;
    JSONTree& operator=(JSONTree&&) = default;
    template <std::derived_from<Node> Kind> JSONTree(JSONTree<Kind>&& other) : Owner(other.release()) {}
    JSONTree(const JSONTree& other) : JSONTree(CloneOf(other.get())) {}
    JSONTree& operator=(const JSONTree& other) { return *this = CloneOf(other.get()); }

    static JSONTree CloneOf(const Node* node) {
        return JSONTree(node ? static_cast<Node*>(node->Clone().release()) : nullptr);
    }
    // The same tree by its kind; none if it is of another.
    template <class Kind> JSONTree<Kind> As() && {
        return JSONTree<Kind>(dynamic_cast<Kind*>(this->get()) ? static_cast<Kind*>(this->release()) : nullptr);
    }
};

// Writes "null" for none.
inline void EncodeNode(const IJsonObject* node, std::string& json) {
    if (node) node->Encode(json);
    else json += "null";
}

}

using Quovell::IJsonObject;
using Quovell::JSONTree;
