#pragma once

#include <cstddef>
#include <memory>
#include <new>
#include <type_traits>
#include <utility>
#include <vector>

#include "source/Battle/Common/VadovGameplayException.h"

namespace Quib::Battle {

// Where one battle's outcomes, events and active effects lie: whoever holds one may keep it as long as the battle
// lives, and all go at once.
class BattleArena {
 public:
  BattleArena() = default;
  BattleArena(const BattleArena&) = delete;
  ~BattleArena() {
    for (size_t i = _endings.size(); i-- > 0;) _endings[i].Destroy(_endings[i].Object);
  }

  template <class T, class... A>
  T& Make(A&&... arguments) {
    static_assert(alignof(T) <= alignof(std::max_align_t));
    T* object = new (Take(sizeof(T))) T(std::forward<A>(arguments)...);
    if constexpr (!std::is_trivially_destructible_v<T>) {
      _endings.push_back({object, [](void* ended) { static_cast<T*>(ended)->~T(); }});
    }
    return *object;
  }

  // Skills that call for each other multiply within one turn, where no clock is looked at. Counted, they end at the same
  // place on every machine. EndlessBattleException
  void CountStep() {
    if (++_stepCount > _mostSteps) StopBattle();
  }

 private:
  static constexpr int64_t _mostSteps = 1'000'000;  // fifty times a long battle
  static constexpr size_t _blockSize = 32768;
  struct Ending {
    void* Object;
    void (*Destroy)(void* object);
  };

  [[noreturn]] static void StopBattle() { throw EndlessBattleException("The battle has no end."); }
  void* Take(size_t size) {
    size = (size + alignof(std::max_align_t) - 1) / alignof(std::max_align_t) * alignof(std::max_align_t);
    if (size > _left) {
      _left = size > _blockSize ? size : _blockSize;
      _blocks.push_back(std::make_unique_for_overwrite<std::byte[]>(_left));
      _next = _blocks.back().get();
    }
    void* place = _next;
    _next += size;
    _left -= size;
    return place;
  }

  std::vector<std::unique_ptr<std::byte[]>> _blocks;
  std::vector<Ending> _endings;
  std::byte* _next = nullptr;
  size_t _left = 0;
  int64_t _stepCount = 0;
};

}  // namespace Quib::Battle
