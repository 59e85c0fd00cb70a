#pragma once
#include <concepts>
#include <memory>
#include <string>

namespace Quovell {

class IJsonObject;
template <class Node = IJsonObject> class JSONTree;

// A node of a JSON tree. Its parent or a JSONTree owns the node. JSON's null is a null pointer.
class IJsonObject {
public:
    IJsonObject() = default;
    IJsonObject(const IJsonObject&) = delete;
    IJsonObject& operator=(const IJsonObject&) = delete;
    virtual ~IJsonObject() = default;

    // Appends the node as JSON text, which contains only ASCII characters.
    virtual void Encode(std::string& json) const = 0;
    virtual JSONTree<> Clone() const = 0;
    // Puts the node and everything below it back into the pools of unused nodes. A JSONTree calls this function in its
    // destructor.
    virtual void Release() = 0;
};

struct JSONReleaser {
    void operator()(IJsonObject* node) const { node->Release(); }
};

// Owns a node and everything below it, and releases them in its destructor. Can also be empty. Copying clones the whole
// tree, so move it if you can.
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
    // Converts to a tree whose root is a `Kind`. Returns an empty tree if the root is of another type.
    template <class Kind> JSONTree<Kind> As() && {
        return JSONTree<Kind>(dynamic_cast<Kind*>(this->get()) ? static_cast<Kind*>(this->release()) : nullptr);
    }
};

// Writes "null" for a null pointer.
inline void EncodeNode(const IJsonObject* node, std::string& json) {
    if (node) node->Encode(json);
    else json += "null";
}

}

using Quovell::IJsonObject;
using Quovell::JSONTree;
