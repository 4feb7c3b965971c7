#pragma once

#include <memory>

#include "client/Request.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

using Client::CallRules;
using Client::RequestQueue;

// The callback for a call's response. It takes the response, the whole reply with all changes, or nothing.
template <class TR>
class ResponseListener : public Engine::Callback<void(const Client::TypedParsedServiceResponse<TR>&)> {
 public:
  using Reply = Client::TypedParsedServiceResponse<TR>;
  using Listener = Engine::Callback<void(const Reply&)>;

  ResponseListener() = default;
  template <class F>
    requires(!std::derived_from<F, Listener>)
  ResponseListener(F callback) : Listener(MakeListener(std::move(callback))) {}

 private:
  template <class F>
  static Listener MakeListener(F callback) {
    if constexpr (std::convertible_to<F, Listener>) {
      return callback;
    } else if constexpr (std::convertible_to<F, Engine::Callback<void()>>) {
      return [callback = Engine::Callback<void()>(std::move(callback))](const Reply&) { callback(); };
    } else {
      return [callback = Engine::Callback<void(const TR&)>(std::move(callback))](const Reply& reply) {
        std::shared_ptr<const TR> response = reply.ServiceResponse();
        callback(response ? *response : TR());  // the server leaves out an empty record
      };
    }
  }
};

// The callback for a call's failure. It takes the error, or nothing.
class FailureListener : public Engine::Callback<void(const Client::ErrorResponse&)> {
 public:
  using Listener = Engine::Callback<void(const Client::ErrorResponse&)>;

  FailureListener() = default;
  template <class F>
    requires(!std::derived_from<F, Listener>)
  FailureListener(F callback) : Listener(MakeListener(std::move(callback))) {}

 private:
  template <class F>
  static Listener MakeListener(F callback) {
    if constexpr (std::convertible_to<F, Listener>) {
      return callback;
    } else {
      return [callback = Engine::Callback<void()>(std::move(callback))](const Client::ErrorResponse&) { callback(); };
    }
  }
};

// Creates a call to that endpoint, without callbacks. `record` may be null.
template <class TCall, class T>
std::shared_ptr<TCall> MakeCall(std::shared_ptr<const T> record) {
  using Done = typename TCall::ResponseHandler;
  using Failed = typename TCall::ErrorHandler;
  using ParsedHandler = typename TCall::ParsedServiceResponseHandler;
  if constexpr (std::constructible_from<TCall, std::shared_ptr<const T>, Done, Failed, ParsedHandler>) {
    return std::make_shared<TCall>(std::move(record), Done(), Failed(), ParsedHandler());
  } else if constexpr (std::constructible_from<TCall, std::shared_ptr<const T>, Done, Failed>) {
    return std::make_shared<TCall>(std::move(record), Done(), Failed());
  } else {
    return std::make_shared<TCall>(Done(), Failed(), ParsedHandler());
  }
}

}  // namespace Quib
