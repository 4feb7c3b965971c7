#pragma once

#include <utility>
#include <vector>

namespace Quib::Battle {

// A list for the length of a scope. Its room comes from the thread's pool and goes back there, so that a battle that
// has warmed up takes no memory for its lists.
template <class T>
class BattlePooledList : public std::vector<T> {
 public:
  BattlePooledList() : std::vector<T>(TakeRoom()) {}
  BattlePooledList(BattlePooledList&& other) noexcept : std::vector<T>(std::move(other)) {}
  BattlePooledList& operator=(BattlePooledList&& other) noexcept {
    this->swap(other);
    return *this;
  }
  ~BattlePooledList() { Dispose(); }

  static BattlePooledList Get() { return {}; }
  void Dispose() {  // also early; the list is empty afterwards
    if (this->capacity() == 0 || Pool::IsGone) return;
    this->clear();
    GetPool().Lists.push_back(std::move(static_cast<std::vector<T>&>(*this)));
  }

 private:
  static constexpr int _capacity = 16;
  struct Pool {
    static inline thread_local bool IsGone = false;  // at the end of a thread lists may outlive the pool
    std::vector<std::vector<T>> Lists;
    Pool() { Lists.reserve(128); }
    ~Pool() { IsGone = true; }
  };
  static Pool& GetPool() {
    static thread_local Pool pool;
    return pool;
  }
  static std::vector<T> TakeRoom() {
    std::vector<T> list;
    if (!Pool::IsGone && !GetPool().Lists.empty()) {
      list = std::move(GetPool().Lists.back());
      GetPool().Lists.pop_back();
    } else {
      list.reserve(_capacity);
    }
    return list;
  }
};

}  // namespace Quib::Battle
