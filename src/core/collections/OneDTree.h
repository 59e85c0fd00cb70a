#pragma once
#include "core/collections/Pair.h"
#include <algorithm>
#include <bit>
#include <vector>

// A search tree for items at positions along a line, such as the track. Queries find all items in a range, including
// both ends. Don't change the order in which queries visit the items: the results of seeded runs depend on it.
template <class T> class OneDTree {
public:
    struct Node {
        static constexpr int none = -1;
        bool IsPointToRight(float point) const { return position < point; }

        T data;
        float position;
        int left = none, right = none; // indices in m_nodes
    };

    void Insert(T value, float position) {
        int* link = &m_root;
        while (*link != Node::none) {
            Node& node = m_nodes[*link];
            link = node.IsPointToRight(position) ? &node.right : &node.left;
        }
        *link = int(m_nodes.size());
        m_nodes.push_back({std::move(value), position});
        // Reserve memory here, so that later queries and removals don't allocate.
        m_spareNodes.reserve(m_nodes.capacity());
        m_open.reserve(m_nodes.capacity());
    }
    void Rebalance() {
        Rebuild([](const Node&) { return true; });
    }
    // Removes all items whose position is less than or equal to `limit`.
    void RemoveAllBeforePosition(float limit) {
        Rebuild([limit](const Node& node) { return node.position > limit; });
    }

    // Returns true if `holds` is true for any node in the range, and stops at the first such node. `holds` must not
    // change the tree.
    template <class Clause> bool AnyNodesInRange(float min, float max, Clause&& holds) const;
    template <class Clause> bool IsInRange(float min, float max, Clause&& isDesired) const {
        return AnyNodesInRange(min, max, [&](const Node& node) { return isDesired(node.data); });
    }
    // Replaces the contents of `found` with all items in the range.
    void AllNodesInRange(float min, float max, auto& found) const {
        AllNodesInRange(min, max, found, [](const T&) { return true; });
    }
    template <class Clause> void AllNodesInRange(float min, float max, auto& found, Clause&& accepts) const {
        Collect(min, max, found, accepts, [](const Node& node) { return node.data; });
    }
    // Replaces the contents of `found` with the accepted items in the range, each with its position.
    template <class Clause> void AllDistanceNodesInRange(float min, float max, auto& found, Clause&& accepts) const {
        Collect(min, max, found, accepts, [](const Node& node) { return Pair<float, T>(node.position, node.data); });
    }

    // Returns the node that would become the parent of a new item at this position. Returns null if the tree is empty.
    const Node* FindLeaf(float position) const {
        const Node* leaf = nullptr;
        for (int next = m_root; next != Node::none; next = leaf->IsPointToRight(position) ? leaf->right : leaf->left)
            leaf = &m_nodes[next];
        return leaf;
    }
    // Calls visit(node, level) in ascending order of position. The root has level 1.
    template <class Visit> void InOrderVisit(Visit&& visit) const;
    // Returns the depth of the tree divided by the least possible depth, or NaN if the tree is empty.
    float CalculateBalancedFactor() const {
        int depth = 0;
        InOrderVisit([&](const Node&, int level) { depth = std::max(depth, level); });
        return float(depth) / float(std::bit_width(m_nodes.size()));
    }

private:
    struct OpenNode {
        int place, level;
    };

    void Collect(float min, float max, auto& found, auto& accepts, auto entryFor) const {
        found.clear();
        AnyNodesInRange(min, max, [&](const Node& node) {
            if (accepts(node.data)) found.push_back(entryFor(node));
            return false;
        });
    }
    void Rebuild(auto keeps) {
        InOrderVisit([&](const Node& node, int) {
            if (keeps(node)) m_spareNodes.push_back(node);
        });
        m_nodes.swap(m_spareNodes);
        m_spareNodes.clear();
        m_root = MakeTree(0, int(m_nodes.size()));
    }
    int MakeTree(int first, int end) {
        if (first == end) return Node::none;
        const int middle = (first + end) / 2;
        m_nodes[middle].left = MakeTree(first, middle);
        m_nodes[middle].right = MakeTree(middle + 1, end);
        return middle;
    }
    OpenNode TakeOpen() const {
        const OpenNode top = m_open.back();
        m_open.pop_back();
        return top;
    }

    std::vector<Node> m_nodes, m_spareNodes;
    int m_root = Node::none;
    // The nodes that running queries must still visit. Replaces recursion, which could overflow the call stack in a
    // very deep tree.
    mutable std::vector<OpenNode> m_open;
};

template <class T>
template <class Clause>
bool OneDTree<T>::AnyNodesInRange(float min, float max, Clause&& holds) const {
    const std::size_t bottom = m_open.size();
    if (m_root != Node::none) m_open.push_back({m_root});
    while (m_open.size() > bottom) {
        const Node& node = m_nodes[TakeOpen().place];
        const bool fromMin = node.position >= min, upToMax = node.position <= max;
        if (fromMin && upToMax && holds(node)) {
            m_open.resize(bottom);
            return true;
        }
        if (fromMin && node.left != Node::none) m_open.push_back({node.left});
        if (upToMax && node.right != Node::none) m_open.push_back({node.right});
    }
    return false;
}

template <class T> template <class Visit> void OneDTree<T>::InOrderVisit(Visit&& visit) const {
    const auto openLeftwards = [this](int place, int level) {
        for (; place != Node::none; place = m_nodes[place].left) m_open.push_back({place, level++});
    };
    const std::size_t bottom = m_open.size();
    openLeftwards(m_root, 1);
    while (m_open.size() > bottom) {
        const auto [place, level] = TakeOpen();
        visit(m_nodes[place], level);
        openLeftwards(m_nodes[place].right, level + 1);
    }
}
