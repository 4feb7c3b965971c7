#pragma once

#include <concepts>

#include "source/Common/Util/Held.h"

namespace Quib {

// Lets through the answer to the newest of several questions alone, and nothing once its owner is gone. A member:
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
  // For a question that may fail. It is given the result twice: for its answer, and for its failure, which says
  // nothing.
  template <class F, class Failed>
  auto Only(F take, Failed fail) {
    struct Either : F, Failed {
      using F::operator();
      using Failed::operator();
    };
    return Only(Either{std::move(take), std::move(fail)});
  }
  void Forget() { _question = nullptr; }  // the screen is hidden: no answer that is on its way counts

 private:
  Held _question;
};

}  // namespace Quib
