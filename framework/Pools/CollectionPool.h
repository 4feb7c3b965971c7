#pragma once

#include <mutex>
#include <utility>
#include <vector>

namespace Morvent {

// Keeps unused collections of every type; the last one returned is reused first. Thread-safe, with one lock per kind of
// pool.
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
  static void Dispose(Collection& collection) {  // moves the collection's storage into the pool
    std::lock_guard lock(_poolLock);
    Idle<Collection>().push_back(std::move(collection));
  }

 private:
  template <class Collection>
  static std::vector<Collection>& Idle() {
    static auto& idle = *new std::vector<Collection>();  // never destroyed: some are returned at the very end
    return idle;
  }
  inline static std::mutex _poolLock;
};

// A temporary collection. It starts empty with memory from the pool and returns that memory at the end of its scope.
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
  void Dispose() {  // returns the memory early; may be called twice
    if (!std::exchange(_isBorrowed, false)) return;
    this->clear();
    Pool::Dispose(static_cast<Collection&>(*this));
  }

 private:
  bool _isBorrowed = true;
};

}  // namespace Morvent
