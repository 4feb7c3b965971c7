#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <ranges>
#include <unordered_set>

namespace Quib {

// The elements of a list, without those whose key has occurred before. Evaluated again in each loop.
template <std::ranges::view Source, class KeySelector>
class DistinctElements {
 public:
  class Iterator {
   public:
    using value_type = std::ranges::range_value_t<Source>;
    using difference_type = std::ptrdiff_t;

    Iterator(Source& source, const KeySelector& keySelector)
        : _at(std::ranges::begin(source)), _end(std::ranges::end(source)), _keySelector(&keySelector) {
      SkipKnown();
    }
    decltype(auto) operator*() const { return *_at; }
    Iterator& operator++() {
      ++_at;
      SkipKnown();
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return _at == _end; }

   private:
    void SkipKnown() {
      while (_at != _end && !_knownKeys.insert(std::invoke(*_keySelector, *_at)).second) ++_at;
    }
    using Key = std::decay_t<std::invoke_result_t<const KeySelector&, std::ranges::range_reference_t<Source>>>;

    std::ranges::iterator_t<Source> _at;
    std::ranges::sentinel_t<Source> _end;
    const KeySelector* _keySelector;
    std::unordered_set<Key> _knownKeys;
  };

  DistinctElements(Source source, KeySelector keySelector)
      : _source(std::move(source)), _keySelector(std::move(keySelector)) {}
  Iterator begin() { return Iterator(_source, _keySelector); }
  std::default_sentinel_t end() const { return {}; }

 private:
  Source _source;
  KeySelector _keySelector;
};

struct EnumerableExtensionMethods {
  template <std::ranges::viewable_range Source, class KeySelector>
  static auto DistinctBy(Source&& source, KeySelector keySelector) {
    return DistinctElements<std::views::all_t<Source>, KeySelector>(std::views::all(std::forward<Source>(source)),
                                                                    std::move(keySelector));
  }

  // Whether the elements match pair by pair; diffCriteria says true for two that do.
  template <class List, class DiffCriteria>
  static bool IsSameList(const List& list1, const List& list2, DiffCriteria diffCriteria) {
    return &list1 == &list2 || std::ranges::equal(list1, list2, diffCriteria);
  }
  // First sorts both lists by a key; they stay sorted.
  template <class List, class DiffCriteria, class SortCriteria>
  static bool IsSameList(List& list1, List& list2, DiffCriteria diffCriteria, SortCriteria sortCriteria) {
    if (&list1 == &list2) return true;
    if (list1.size() != list2.size()) return false;
    std::ranges::sort(list1, {}, sortCriteria);
    std::ranges::sort(list2, {}, sortCriteria);
    return IsSameList(list1, list2, diffCriteria);
  }
};

}  // namespace Quib
