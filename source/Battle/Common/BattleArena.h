#pragma once

#include <chrono>
#include <cstddef>
#include <memory>
#include <new>
#include <type_traits>
#include <utility>
#include <vector>

#include "source/Battle/Common/VadovGameplayException.h"

namespace Quib::Battle {

// The memory for one battle's fighters, skills, outcomes, events and active effects. Pointers to them stay valid until
// the battle is destroyed, and then all of them are freed at once.
class BattleArena {
 public:
  BattleArena() = default;
  BattleArena(const BattleArena&) = delete;
  ~BattleArena() {
    for (const Ending* ending = _lastEnding; ending; ending = ending->Previous) ending->Destroy(ending->Object);
    for (Block& block : _blocks) GiveBack(std::move(block));
  }

  template <class T, class... A>
  T& Make(A&&... arguments) {
    static_assert(alignof(T) <= _alignment);
    T* object = new (Take<T>()) T(std::forward<A>(arguments)...);
    if constexpr (!std::is_trivially_destructible_v<T>) {
      auto destroy = [](void* ended) { static_cast<T*>(ended)->~T(); };
      _lastEnding = new (Take<Ending>()) Ending{object, destroy, _lastEnding};
    }
    return *object;
  }

  std::chrono::steady_clock::time_point Deadline = std::chrono::steady_clock::time_point::max();
  // Throws EndlessBattleException if too much has happened in the battle, or in a single turn, in which skills may
  // trigger each other without end. An endless battle stops at the same step on every machine, unless the deadline
  // passes first.
  void CountStep() {
    if (--_stepsUntilCheck == 0) CheckSteps();
  }
  void StartTurn() { _turnCheckCount = 0; }

 private:
  static constexpr int32_t _stepsPerCheck = 1000;
  static constexpr int32_t _maxChecksPerTurn = 1000;  // far more than a usual battle takes in all its turns
  static constexpr int32_t _maxChecks = 10000;        // all outcomes stay in memory until the end
  static constexpr size_t _alignment = alignof(std::max_align_t);
  static constexpr size_t _blockSize = 32768;
#if __has_feature(address_sanitizer)
  static constexpr size_t _maxSpareBlocks = 0;  // so that the sanitizer detects access to an ended battle
#else
  static constexpr size_t _maxSpareBlocks = 32;
#endif
  struct Ending {
    void* Object;
    void (*Destroy)(void* object);
    const Ending* Previous;
  };

  void CheckSteps() {
    _stepsUntilCheck = 1;  // a stopped battle stops again at the next step
    ++_checkCount;
    const bool isEndless = ++_turnCheckCount >= _maxChecksPerTurn || _checkCount >= _maxChecks;
    if (isEndless || std::chrono::steady_clock::now() > Deadline) {
      throw EndlessBattleException("The battle never ends.");
    }
    _stepsUntilCheck = _stepsPerCheck;
  }
  template <class T>
  void* Take() {
    static constexpr size_t size = (sizeof(T) + _alignment - 1) / _alignment * _alignment;
    if (size > _left) StartBlock(size);
    _left -= size;
    return std::exchange(_next, _next + size);
  }
  [[gnu::noinline]] void StartBlock(size_t size) {  // rarely called; not inlined, to keep Take small
    _blocks.push_back(TakeBlock(size > _blockSize ? size : _blockSize));
    _next = _blocks.back().Bytes.get();
    _left = _blocks.back().Size;
  }

  // The thread's next battle reuses the memory of the last one. If it were returned to the system each time, all
  // threads would wait for each other.
  struct Block {
    std::unique_ptr<std::byte[]> Bytes;
    size_t Size;
  };
  struct SpareBlocks {
    static inline thread_local bool IsGone = false;  // a battle may outlive the thread's own variables
    std::vector<Block> Blocks;
    ~SpareBlocks() { IsGone = true; }
  };
  static SpareBlocks& GetSpareBlocks() {
    static thread_local SpareBlocks spare;
    return spare;
  }
  static Block TakeBlock(size_t size) {
    if (size == _blockSize && !SpareBlocks::IsGone && !GetSpareBlocks().Blocks.empty()) {
      Block block = std::move(GetSpareBlocks().Blocks.back());
      GetSpareBlocks().Blocks.pop_back();
      return block;
    }
    return {std::make_unique_for_overwrite<std::byte[]>(size), size};
  }
  static void GiveBack(Block block) {
    if (block.Size != _blockSize || SpareBlocks::IsGone) return;
    if (GetSpareBlocks().Blocks.size() < _maxSpareBlocks) GetSpareBlocks().Blocks.push_back(std::move(block));
  }

  std::vector<Block> _blocks;
  const Ending* _lastEnding = nullptr;
  std::byte* _next = nullptr;
  size_t _left = 0;
  int32_t _stepsUntilCheck = _stepsPerCheck, _turnCheckCount = 0, _checkCount = 0;
};

}  // namespace Quib::Battle
