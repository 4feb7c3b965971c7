/*
 * Keeps elements in a circular vector, where index i counted from the front lies at (_offset + i)
 * modulo the buffer size. Position does that sum, so callers and algorithms see one straight
 * sequence. Insertions first make sure there is room, then open a gap and write into it. Removals
 * release the freed places before _offset and _count change, because positions depend on both. The
 * buffer never has size 0, and _count never exceeds its size.
 */
#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <iterator>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Morvent {

// A ring buffer: adding and removing at both ends is cheap, and in the middle only the shorter side moves.
template <class T>
class Deque {
  static_assert(!std::same_as<T, bool>, "std::vector<bool> has no elements to refer to");
  template <class Owner, class Value>
  class Position;

 public:
  using value_type = T;
  using iterator = Position<Deque, T>;
  using const_iterator = Position<const Deque, const T>;
  static constexpr int32_t DefaultCapacity = 8;

  explicit Deque(int32_t capacity = DefaultCapacity) {
    CheckCapacity(capacity, "capacity");
    _buffer.resize(size_t(capacity));
  }
  // Takes over the vector as the buffer, so the deque starts full and the next single addition
  // doubles it. _count reads _buffer, since the parameter has been moved from by then. An empty
  // vector gets places, because positions are taken modulo the size.
  explicit Deque(std::vector<T> collection) : _buffer(std::move(collection)), _count(int32_t(_buffer.size())) {
    if (IsEmpty()) _buffer.resize(DefaultCapacity);
  }
  Deque(const Deque&) = default;  // also used for moves, since a moved-from deque must still have its buffer
  Deque& operator=(const Deque&) = default;

  int32_t Count() const { return _count; }
  bool IsEmpty() const { return _count == 0; }
  int32_t Capacity() const { return int32_t(_buffer.size()); }
  // Moves the elements in order into a new buffer that starts at offset 0. With offset 6, 4
  // elements and an old size of 8, places 6, 7, 0 and 1 become 0 to 3.
  void SetCapacity(int32_t value) {
    CheckCapacity(value, "value");
    if (value < _count) throw Engine::InvalidOperationError("Capacity cannot be set to a value less than Count");
    if (value == Capacity()) return;
    std::vector<T> buffer(static_cast<size_t>(value));
    std::move(begin(), end(), buffer.begin());
    // Replaced only after the move, since begin() and end() find the elements through the old
    // buffer and offset.
    _buffer = std::move(buffer);
    _offset = 0;
  }

  void AddToBack(T value) {
    EnsureCapacityForOneElement();
    ++_count;
    *std::prev(end()) = std::move(value);
  }
  void AddToFront(T value) {
    EnsureCapacityForOneElement();
    // This also raises _count by one, so it isn't raised here.
    MoveFront(-1);
    *begin() = std::move(value);
  }
  T RemoveFromBack() {
    CheckNotEmpty();
    // Leaves a default value in the place, so that the buffer doesn't keep the removed element
    // alive.
    T value = std::exchange(*std::prev(end()), T());
    --_count;
    return value;
  }
  T RemoveFromFront() {
    CheckNotEmpty();
    T value = std::exchange(*begin(), T());
    MoveFront(1);
    return value;
  }

  T& operator[](int32_t index) { return const_cast<T&>(std::as_const(*this)[index]); }
  const T& operator[](int32_t index) const {
    CheckExistingIndexArgument(_count, index);
    return begin()[index];
  }
  void Insert(int32_t index, T item) {
    CheckNewIndexArgument(_count, index);
    EnsureCapacityForOneElement();
    *MakeRoom(index, 1) = std::move(item);
  }
  void InsertRange(int32_t index, std::vector<T> collection) {
    CheckNewIndexArgument(_count, index);
    auto count = int64_t(collection.size());
    // Grows to exactly the size needed, not to double: with capacity 8, 6 elements and 5 new ones,
    // 5 > 2 leads to 11.
    if (count > Capacity() - _count) Grow(_count + count);
    if (count > 0) std::move(collection.begin(), collection.end(), MakeRoom(index, int32_t(count)));
  }
  void RemoveAt(int32_t index) {
    CheckExistingIndexArgument(_count, index);
    RemoveRange(index, 1);
  }
  void RemoveRange(int32_t offset, int32_t count) {
    CheckRangeArguments(_count, offset, count);
    if (count == 0) return;
    auto first = begin() + offset;
    // Moves the shorter side. Of 10 elements, removing 3 at offset 2 leaves 2 before and 5 after,
    // so the first two move to 3 and 4, indexes 0 to 2 are released and the front advances by 3.
    if (offset < _count - count - offset) {
      Release(begin(), std::move_backward(begin(), first, first + count));
      MoveFront(count);
    } else {
      Release(std::move(first + count, end(), first), end());
      _count -= count;
    }
  }
  bool Remove(const T& item) {  // removes the first equal element
    int32_t index = IndexOf(item);
    if (index >= 0) RemoveRange(index, 1);
    return index >= 0;
  }
  void Clear() {
    Release(begin(), end());
    _offset = _count = 0;
  }

  int32_t IndexOf(const T& item) const {  // -1 if there is none
    auto found = std::find(begin(), end(), item);
    return found == end() ? -1 : int32_t(found - begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }
  // The range check is on the target: from arrayIndex on it must have room for the whole deque,
  // otherwise nothing is copied.
  void CopyTo(std::span<T> array, int32_t arrayIndex = 0) const {
    CheckRangeArguments(int32_t(array.size()), arrayIndex, _count);
    std::copy(begin(), end(), array.begin() + arrayIndex);
  }

  // Converts an untyped value to an element: deque.AddToBack(deque.ItemOf(value)).
  static T ItemOf(const Engine::Any& value) {
    if constexpr (Engine::IsRef<T>::value || Engine::IsShared<T>::value) {
      if (value.IsNone() || value.As<typename Engine::PointedTo<T>::Type>()) return Engine::FromAny<T>(value);
    } else if (const T* item = value.As<T>()) {
      return *item;
    }
    throw Engine::ArgumentError("Item is not of the correct type.", "value");
  }

  // From front to back. Elements may be changed during a loop, which ends where the end was when it began.
  iterator begin() { return {this, 0}; }
  iterator end() { return {this, _count}; }
  const_iterator begin() const { return {this, 0}; }
  const_iterator end() const { return {this, _count}; }
  size_t size() const { return size_t(_count); }

 private:
  // Holds an index counted from the front, not an address, so it outlives a change of buffer.
  // After MoveFront the same position means another element. Comparisons use the index alone, so
  // both sides must belong to one deque.
  template <class Owner, class Value>
  class Position {
   public:
    using value_type = T;
    using difference_type = std::ptrdiff_t;
    using reference = Value&;
    using pointer = Value*;
    using iterator_category = std::random_access_iterator_tag;

    Position() = default;
    Position(Owner* deque, difference_type index) : _deque(deque), _index(index) {}

    reference operator*() const {
      // Offset 6 and index 3 in a buffer of 8 give 9 % 8 = 1.
      return _deque->_buffer[(size_t(_deque->_offset) + size_t(_index)) % _deque->_buffer.size()];
    }
    pointer operator->() const { return &**this; }
    reference operator[](difference_type n) const { return *(*this + n); }
    Position& operator+=(difference_type n) {
      _index += n;
      return *this;
    }
    Position& operator-=(difference_type n) { return *this += -n; }
    Position& operator++() { return *this += 1; }
    Position& operator--() { return *this += -1; }
    Position operator++(int) { return std::exchange(*this, *this + 1); }
    Position operator--(int) { return std::exchange(*this, *this - 1); }
    friend Position operator+(Position at, difference_type n) { return at += n; }
    friend Position operator+(difference_type n, Position at) { return at += n; }
    friend Position operator-(Position at, difference_type n) { return at -= n; }
    friend difference_type operator-(const Position& a, const Position& b) { return a._index - b._index; }
    bool operator==(const Position& other) const { return _index == other._index; }
    auto operator<=>(const Position& other) const { return _index <=> other._index; }

   private:
    Owner* _deque = nullptr;
    difference_type _index = 0;
  };

  // Moves the front by `steps` elements; may be negative.
  void MoveFront(int32_t steps) {
    // Adding the capacity keeps the dividend from being negative, since % would keep the sign:
    // from offset 0, one step back among 8 places gives 7. Steps must not be below -Capacity().
    _offset = int32_t((int64_t(_offset) + steps + Capacity()) % Capacity());
    // The back stays where it is, so moving the front back by n makes the deque n longer.
    _count -= steps;
  }
  // Opens a gap of count places at index and returns its start; the capacity must already suffice.
  // With 6 elements, a gap of 2 at index 1 moves one element towards the front, while at index 4
  // the last two move back.
  iterator MakeRoom(int32_t index, int32_t count) {
    if (index < _count - index) {
      MoveFront(-count);
      std::move(begin() + count, begin() + count + index, begin());
    } else {
      // Raised first, so that end() is the new end and end() - count the old one.
      _count += count;
      std::move_backward(begin() + index, end() - count, end());
    }
    return begin() + index;
  }
  // Clears free places, so that they keep nothing alive.
  static void Release(iterator first, iterator last) {
    if constexpr (!std::is_trivially_destructible_v<T>) std::fill(first, last, T());
  }
  void EnsureCapacityForOneElement() {
    // The capacity is at least 1, so doubling a full deque always gains room.
    if (_count == Capacity()) Grow(int64_t(_count) * 2);
  }
  void Grow(int64_t capacity) {
    if (capacity > INT32_MAX) throw Engine::OverflowError("A deque can't hold more than 2147483647 elements.");
    SetCapacity(int32_t(capacity));
  }

  void CheckNotEmpty() const {
    if (IsEmpty()) throw Engine::InvalidOperationError("The deque is empty.");
  }
  static void CheckCapacity(int32_t capacity, const char* parameter) {
    if (capacity < 1) throw Engine::OutOfRangeError("Capacity must be greater than 0.", parameter);
  }
  static void CheckNewIndexArgument(int32_t sourceLength, int32_t index) {
    if (index < 0 || index > sourceLength) ThrowIndex("new", index, sourceLength);
  }
  static void CheckExistingIndexArgument(int32_t sourceLength, int32_t index) {
    if (index < 0 || index >= sourceLength) ThrowIndex("existing", index, sourceLength);
  }
  [[noreturn]] static void ThrowIndex(const std::string& kind, int32_t index, int32_t sourceLength) {
    throw Engine::OutOfRangeError(
        "Invalid " + kind + " index " + std::to_string(index) + " for source length " + std::to_string(sourceLength),
        "index");
  }
  static void CheckRangeArguments(int32_t sourceLength, int32_t offset, int32_t count) {
    if (offset < 0) throw Engine::OutOfRangeError("Invalid offset " + std::to_string(offset), "offset");
    if (count < 0) throw Engine::OutOfRangeError("Invalid count " + std::to_string(count), "count");
    // Subtracting avoids the overflow that offset + count could cause. Length 5 with offset 3 and
    // count 3 fails, as 2 < 3; offset 5 with count 0 passes.
    if (sourceLength - offset < count) {
      throw Engine::ArgumentError("Invalid offset (" + std::to_string(offset) + ") or count + (" +
                                  std::to_string(count) + ") for source length " + std::to_string(sourceLength));
    }
  }

  std::vector<T> _buffer;
  int32_t _offset = 0;  // position of the front
  int32_t _count = 0;
};

}  // namespace Morvent
