#pragma once

#include <concepts>

#include "source/Common/Util/SharedGuard.h"

namespace Quib {

// Calls back only for the response to the newest of several requests, and not at all once its owner is gone. Use it as
// a member:
//   _leagues->GetRanking(id, _ranking.MakeCallback([this](const auto& response) { Show(*response); }));
class LatestResponse {
 public:
  LatestResponse() = default;
  LatestResponse(const LatestResponse&) = delete;

  template <class F>
  auto MakeCallback(F handle) {
    _request = std::make_shared<char>();
    return [request = std::weak_ptr<void>(_request), handle = std::move(handle)]<class... T>(const T&... reply) mutable
      requires std::invocable<F&, const T&...>
    {
      if (!request.expired()) handle(reply...);
    };
  }
  // For a request that may fail. Pass the result twice: as the callback for the response, and as the one for the
  // failure, which has no argument.
  template <class F, class Failed>
  auto MakeCallback(F handle, Failed handleFailure) {
    struct Either : F, Failed {
      using F::operator();
      using Failed::operator();
    };
    return MakeCallback(Either{std::move(handle), std::move(handleFailure)});
  }
  void Forget() { _request = nullptr; }  // call it when the screen is hidden: pending responses are ignored

 private:
  SharedGuard _request;
};

}  // namespace Quib
