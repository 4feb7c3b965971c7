#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Random.h"

namespace Quib {

// Returns its items at random, and none twice until it is refilled. An item that was added several times is returned as
// often. Drawn items stay in its list, behind the remaining ones.
template <class T>
class ShuffleBag {
 public:
  using Condition = std::function<bool(const T&)>;

  ShuffleBag() = default;
  template <class Items>
  explicit ShuffleBag(const Items& collection, int32_t itemWeight = 1) {
    for (int32_t i = 0; i < itemWeight; ++i) _data.insert(_data.end(), std::begin(collection), std::end(collection));
    ResetCursor();
  }

  // Returns T() if nothing can be drawn. The last remaining item is never drawn, but returned again and again if it
  // meets the condition. An empty bag can be refilled for the next draw.
  T Next(const Condition& condition, bool resetBagIfEmpty) {
    if (_currentLast < 1) {
      if (resetBagIfEmpty) ResetCursor();
      return !_data.empty() && condition && condition(_data[0]) ? _data[0] : T();
    }
    if (_currentLast >= std::ssize(_data)) {
      throw Engine::OutOfRangeError("Items were removed by index. Reset the cursor first.", "index");
    }
    if (!condition) return Take(Engine::Random::Range(0, _currentLast + 1));
    _tempList.clear();
    std::copy_if(_data.begin(), _data.begin() + _currentLast + 1, std::back_inserter(_tempList), condition);
    if (_tempList.empty()) return T();
    const T& item = _tempList[size_t(Engine::Random::Range(0, int32_t(_tempList.size())))];
    return Take(int32_t(std::ranges::find(_data, item) - _data.begin()));
  }
  void ResetCursor() { _currentLast = int32_t(_data.size()) - 1; }  // refills the bag

  void Add(const T& item, int64_t weight = 1) {
    for (int64_t i = 0; i < weight; ++i) _data.push_back(item);
    if (weight > 0) ResetCursor();
  }
  bool Remove(const T& item) {  // the first equal one; also refills the bag
    auto known = std::ranges::find(_data, item);
    bool isKnown = known != _data.end();
    if (isKnown) _data.erase(known);
    ResetCursor();
    return isKnown;
  }
  void Clear() {
    _data.clear();
    ResetCursor();
  }

  // Includes drawn items, and doesn't move the cursor.
  T& operator[](int32_t index) { return *Place(index, _data.size()); }
  void Insert(int32_t index, const T& item) { _data.insert(Place(index, _data.size() + 1), item); }
  void RemoveAt(int32_t index) { _data.erase(Place(index, _data.size())); }
  int32_t Count() const { return int32_t(_data.size()); }
  auto begin() const { return _data.begin(); }
  auto end() const { return _data.end(); }

 private:
  auto Place(int32_t index, size_t count) {
    if (index < 0 || size_t(index) >= count) throw Engine::OutOfRangeError("The index is outside the bag.", "index");
    return _data.begin() + index;
  }
  T Take(int32_t index) {
    std::swap(_data[size_t(index)], _data[size_t(_currentLast)]);
    return _data[size_t(_currentLast--)];
  }

  std::vector<T> _data, _tempList;
  int32_t _currentLast = 0;  // up to here the items are still in the bag
};

}  // namespace Quib
