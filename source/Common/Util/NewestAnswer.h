#pragma once

#include <concepts>

#include "source/Common/Util/Held.h"

namespace Quib {

// Calls back only for the response to the newest of several requests, and not at all once its owner is gone. Use it as
// a member:
//   _leagues->GetRanking(id, _ranking.Only([this](const auto& told) { Show(*told); }));
class NewestAnswer {
 public:
  NewestAnswer() = default;
  NewestAnswer(const NewestAnswer&) = delete;

  template <class F>
  auto Only(F take) {
    _question = std::make_shared<char>();
    return [question = std::weak_ptr<void>(_question), take = std::move(take)]<class... T>(const T&... told) mutable
      requires std::invocable<F&, const T&...>
    {
      if (!question.expired()) take(told...);
    };
  }
  // For a request that may fail. Pass the result twice: as the callback for the response, and as the one for the
  // failure, which has no argument.
  template <class F, class Failed>
  auto Only(F take, Failed fail) {
    struct Either : F, Failed {
      using F::operator();
      using Failed::operator();
    };
    return Only(Either{std::move(take), std::move(fail)});
  }
  void Forget() { _question = nullptr; }  // call it when the screen is hidden: pending responses are ignored

 private:
  Held _question;
};

}  // namespace Quib
