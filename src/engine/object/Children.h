#pragma once
#include <iterator>
#include <utility>
#include <vector>

class Object;

/// The children of an object in their order, without the destroyed ones. A loop over them may destroy and add children; those
/// that it adds it doesn't meet.
class Children {
public:
    class Iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Object*;
        using difference_type = std::ptrdiff_t;
        using pointer = Object* const*;
        using reference = Object* const&;

        Iterator() = default;
        Iterator(const Object& parent, size_t at, size_t end) : parent_(&parent), at_(at), end_(end) { settle(); }
        inline reference operator*() const;
        Iterator& operator++() { return ++at_, settle(), *this; }
        Iterator operator++(int) { return std::exchange(*this, std::next(*this)); }
        bool operator==(const Iterator& other) const { return at_ == other.at_; }

    private:
        inline void settle();  // on the next one that lives

        const Object* parent_ = nullptr;
        size_t at_ = 0, end_ = 0;
    };

    Children(const Object& parent, size_t places) : parent_(&parent), places_(places) {}
    Iterator begin() const { return {*parent_, 0, places_}; }
    Iterator end() const { return {*parent_, places_, places_}; }
    bool empty() const { return begin() == end(); }
    inline size_t size() const;
    inline Object* operator[](size_t index) const;
    Object* front() const { return (*this)[0]; }
    Object* back() const { return (*this)[size() - 1]; }
    operator std::vector<Object*>() const { return {begin(), end()}; }

private:
    const Object* parent_;
    size_t places_;
};
