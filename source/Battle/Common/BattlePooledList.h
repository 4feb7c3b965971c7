#pragma once

#include <algorithm>
#include <cstddef>
#include <cstring>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

namespace Quib::Battle {

// A list of pointers or numbers. Stores a few elements inside the object itself, so that a turn rarely allocates memory
// for its lists.
template <class T>
class BattlePooledList {
  static_assert(std::is_trivially_copyable_v<T>);

 public:
  using value_type = T;

  BattlePooledList() {}  // leaves the storage uninitialised
  BattlePooledList(BattlePooledList&& other) noexcept { TakeFrom(other); }
  BattlePooledList& operator=(BattlePooledList&& other) noexcept {
    if (this != &other) TakeFrom(other);
    return *this;
  }
  static BattlePooledList Get() { return {}; }
  void Dispose() {  // may be called early; the list is empty afterwards
    _more.reset();
    _items = _room;
    _size = 0;
    _capacity = _roomSize;
  }

  size_t size() const { return _size; }
  bool empty() const { return _size == 0; }
  T* data() { return _items; }
  const T* data() const { return _items; }
  T* begin() { return _items; }
  T* end() { return _items + _size; }
  const T* begin() const { return _items; }
  const T* end() const { return _items + _size; }
  T& operator[](size_t index) { return _items[index]; }
  const T& operator[](size_t index) const { return _items[index]; }
  const T& at(size_t index) const {
    if (index >= _size) throw std::out_of_range("The index is outside the list.");
    return _items[index];
  }
  T& back() { return _items[_size - 1]; }
  const T& back() const { return _items[_size - 1]; }
  operator std::vector<T>() const { return {begin(), end()}; }

  void push_back(T item) {
    if (_size == _capacity) Grow(_size + 1);
    _items[_size++] = item;
  }
  template <class Items>
  void Append(const Items& items) {  // faster one by one, as lists are mostly short
    for (T item : items) push_back(item);
  }
  template <class Iterator>
  void insert(const T* place, Iterator first, Iterator last) {
    const size_t offset = size_t(place - _items), oldSize = _size;
    const auto count = size_t(std::distance(first, last));
    if (oldSize + count > _capacity) Grow(oldSize + count);
    std::copy(first, last, end());
    _size += count;
    if (offset != oldSize) std::rotate(begin() + offset, begin() + oldSize, end());
  }
  template <class Iterator>
  void assign(Iterator first, Iterator last) {
    clear();
    for (; first != last; ++first) push_back(*first);
  }
  void erase(const T* first, const T* last) {
    _size = size_t(std::copy(last, std::as_const(*this).end(), _items + (first - _items)) - _items);
  }
  void erase(const T* place) { erase(place, place + 1); }
  template <class Predicate>
  void RemoveIf(Predicate predicate) {
    erase(std::remove_if(begin(), end(), predicate), end());
  }
  void clear() { _size = 0; }

 private:
  static constexpr size_t _roomSize = 16;

  void Grow(size_t size) {
    _capacity = std::max(size, 2 * _capacity);
    auto more = std::make_unique_for_overwrite<T[]>(_capacity);
    std::copy(begin(), end(), more.get());
    _more = std::move(more);
    _items = _more.get();
  }
  void TakeFrom(BattlePooledList& other) {
    _more = std::move(other._more);
    _items = _more ? _more.get() : _room;
    _size = other._size;
    _capacity = other._capacity;
    if (!_more) std::memcpy(_room, other._room, sizeof(_room));  // copying all of it is faster than counting
    other.Dispose();
  }

  T* _items = _room;
  size_t _size = 0, _capacity = _roomSize;
  std::unique_ptr<T[]> _more;
  T _room[_roomSize];
};

}  // namespace Quib::Battle
