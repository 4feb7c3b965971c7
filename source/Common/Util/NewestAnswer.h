#pragma once

#include <concepts>
#include <memory>

namespace Quib {

// Of several questions of one kind only the newest one's answer counts, and none once its owner is gone:
//   _leagues->GetRanking(id, _ranking.Only([this](const auto& told) { Show(*told); }));
class NewestAnswer {
 public:
  template <class F>
  auto Only(F take) {
    _newest = std::make_shared<int>();
    return [question = std::weak_ptr<int>(_newest), take = std::move(take)]<class... T>(const T&... told) mutable
      requires std::invocable<F&, const T&...>
    {
      if (!question.expired()) take(told...);
    };
  }
  void Forget() { _newest = nullptr; }  // whatever is on its way

 private:
  std::shared_ptr<int> _newest;
};

}  // namespace Quib
