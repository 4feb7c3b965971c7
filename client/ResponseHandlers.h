#pragma once

#include "client/ServiceResponse.h"

namespace Quib::Client {

class Request;

// What may happen to a reply before its caller hears of it.

// Takes care of a kind of failure for all callers. The first that can owns it: the caller is not told, and the request
// may be sent anew.
struct IErrorHandler {
  virtual ~IErrorHandler() = default;
  virtual bool CanHandle(const ErrorResponse& error) const = 0;
  virtual void Handle(const ErrorResponse& error, Request& request) = 0;
};

// Sees every answer.
struct IParsedServiceResponseHandler {
  virtual ~IParsedServiceResponseHandler() = default;
  virtual void Handle(const ParsedServiceResponse& parsedResponse) = 0;
};

// Sees the answers of one kind, whatever request they belong to.
struct IResponseHandler {
  virtual ~IResponseHandler() = default;
  virtual const RecordTable& GetHandleType() const = 0;
  virtual void HandleResponse(const TBase& response) = 0;  // of that type
};
template <class TR>
struct TBaseResponseHandler : IResponseHandler {
  const RecordTable& GetHandleType() const override { return TR::Own; }
  void HandleResponse(const TBase& response) final { Handle(static_cast<const TR&>(response)); }
  virtual void Handle(const TR& response) = 0;
};

}  // namespace Quib::Client
