#pragma once

#include <algorithm>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

#include "source/Battle/Common/Xorshift32Random.h"

namespace Quib::Battle {

// Draws random items without repetition: picked items move behind the cursor. The last remaining item is never picked:
// with a condition, Next returns it again and again if it meets that; without one, Next returns nothing.
template <class T>
class ShuffleBag {
 public:
  ShuffleBag() = default;
  explicit ShuffleBag(std::vector<T> items) : _data(std::move(items)) { ResetCursor(); }
  ShuffleBag(const std::vector<T>& items, int32_t weight) {
    for (int32_t i = 0; i < weight; ++i) _data.insert(_data.end(), items.begin(), items.end());
    ResetCursor();
  }

  void Add(T item, int64_t weight = 1) {
    for (int64_t i = 0; i < weight; ++i) _data.push_back(item);
    if (weight > 0) ResetCursor();
  }
  bool Remove(const T& item) {
    auto found = std::find(_data.begin(), _data.end(), item);
    bool isFound = found != _data.end();
    if (isFound) _data.erase(found);
    ResetCursor();
    return isFound;
  }
  void Clear() {
    _data.clear();
    ResetCursor();
  }
  void ResetCursor() { _currentLast = int32_t(_data.size()) - 1; }
  const std::vector<T>& Items() const { return _data; }

  std::optional<T> Next(Xorshift32Random& rng, bool resetBagIfEmpty = false) {
    if (_currentLast > 0) return Take(size_t(rng.NextIndex(_currentLast + 1)));
    if (resetBagIfEmpty) ResetCursor();
    return std::nullopt;
  }
  // Draws no random number if no item meets the condition.
  template <class Condition>
    requires std::predicate<Condition&, const T&>
  std::optional<T> Next(Xorshift32Random& rng, Condition condition, bool resetBagIfEmpty = false) {
    if (_currentLast > 0) {
      _tempList.clear();
      for (int32_t i = 0; i <= _currentLast; ++i) {
        if (condition(_data[size_t(i)])) _tempList.push_back(_data[size_t(i)]);
      }
      if (_tempList.empty()) return std::nullopt;
      const T& item = _tempList[size_t(rng.NextIndex(int32_t(_tempList.size())))];
      return Take(size_t(std::find(_data.begin(), _data.end(), item) - _data.begin()));
    }
    if (resetBagIfEmpty) ResetCursor();
    if (_data.empty() || !condition(_data[0])) return std::nullopt;
    return _data[0];
  }

 private:
  T Take(size_t index) {
    std::swap(_data[index], _data[size_t(_currentLast)]);
    return _data[size_t(_currentLast--)];
  }

  std::vector<T> _data, _tempList;
  int32_t _currentLast = 0;
};

}  // namespace Quib::Battle
