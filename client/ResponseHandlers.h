#pragma once

#include "client/ServiceResponse.h"

namespace Quib::Client {

class Request;

// Handlers that process responses for all callers, before the callers' callbacks. Only an IResponseHandler is called
// later: after ParsedServiceResponseCallback, but before ResponseCallback.

// Handles a kind of error for all callers. The first handler that can handle an error takes it over: it sends the
// request again or notifies the caller.
struct IErrorHandler {
  virtual ~IErrorHandler() = default;
  virtual bool CanHandle(const ErrorResponse& error) const = 0;
  virtual void Handle(const ErrorResponse& error, Request& request) = 0;
};

// Receives every response.
struct IParsedServiceResponseHandler {
  virtual ~IParsedServiceResponseHandler() = default;
  virtual void Handle(const ParsedServiceResponse& parsedResponse) = 0;
};

// Receives all responses of one type, whatever request they belong to.
struct IResponseHandler {
  virtual ~IResponseHandler() = default;
  virtual const RecordTable& GetHandleType() const = 0;
  virtual void HandleResponse(const TBase& response) = 0;  // of the type returned above
};
template <class TR>
struct TBaseResponseHandler : IResponseHandler {
  const RecordTable& GetHandleType() const override { return TR::Own; }
  void HandleResponse(const TBase& response) final { Handle(static_cast<const TR&>(response)); }
  virtual void Handle(const TR& response) = 0;
};

}  // namespace Quib::Client
