#pragma once

#include <mutex>
#include <utility>
#include <vector>

namespace Morvent {

// Idle collections of every type, the last returned first. Any thread; one lock for each kind of pool.
template <class Kind>
class CollectionPool {
 public:
  template <class Collection>
  static Collection Get() {
    std::lock_guard lock(_poolLock);
    auto& idle = Idle<Collection>();
    if (idle.empty()) return {};
    Collection collection = std::move(idle.back());
    idle.pop_back();
    return collection;
  }
  template <class Collection>
  static void Dispose(Collection& collection) {  // takes its storage
    std::lock_guard lock(_poolLock);
    Idle<Collection>().push_back(std::move(collection));
  }

 private:
  template <class Collection>
  static std::vector<Collection>& Idle() {
    static auto& idle = *new std::vector<Collection>();  // never destroyed: some come back at the very end
    return idle;
  }
  inline static std::mutex _poolLock;
};

// A collection for a short while. Its construction borrows an empty one, grown by earlier users; the end of its scope
// gives that back.
template <class Collection, class Pool>
class PooledCollection : public Collection {
 public:
  PooledCollection() : Collection(Pool::template Get<Collection>()) {}
  PooledCollection(PooledCollection&& other) noexcept
      : Collection(std::move(other)), _isBorrowed(std::exchange(other._isBorrowed, false)) {}
  PooledCollection& operator=(PooledCollection&& other) noexcept {
    Collection::swap(other);
    std::swap(_isBorrowed, other._isBorrowed);
    return *this;
  }
  ~PooledCollection() { Dispose(); }

  [[nodiscard]] static PooledCollection Get() { return {}; }
  template <class Items = std::initializer_list<typename Collection::value_type>>
  [[nodiscard]] static PooledCollection Get(const Items& items) {
    PooledCollection collection;
    for (const auto& item : items) collection.insert(collection.end(), item);
    return collection;
  }
  void Dispose() {  // before the end of the scope; twice does no harm
    if (!std::exchange(_isBorrowed, false)) return;
    this->clear();
    Pool::Dispose(static_cast<Collection&>(*this));
  }

 private:
  bool _isBorrowed = true;
};

}  // namespace Morvent
