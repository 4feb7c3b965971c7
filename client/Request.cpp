#include "client/Request.h"

#include "client/HashGenerator.h"
#include "client/ThriftConvert.h"
#include "protocol/envelope.h"

namespace Quib::Client {

Request::Request(std::string method, std::string path, Engine::Any context)
    : Headers{{"Accept", std::string(ThriftConvert::MediaType)},
              {"Content-Type", std::string(ThriftConvert::MediaType)}},
      Context(std::move(context)),
      _method(std::move(method)),
      _path(std::move(path)) {}

Request::~Request() = default;

void Request::SetHeader(const std::string& name, const std::string& value) { Headers[name] = value; }

int32_t Request::Hash() const {
  const Engine::Any objects[] = {_method, _path, const_cast<Request&>(*this)};
  return HashGenerator::ComputeHashFrom(objects);
}

void Request::Invalidate() {
  ParsedResponse.reset();
  ErrorResponse.reset();
  auto invalidated = std::exchange(_requestInvalidated, {});
  invalidated(*this);
  HasDataModelError = false;
  HadOtherDataModelErrorsInQueue = false;
}

void Request::SetRequestInvalidatedHandler(Engine::Callback<void(Request&)> handler) {
  _requestInvalidated = std::move(handler);
}

// Takes its parameters by value: a hook may submit the request again, which replaces its hooks and drops its response.
template <class Reply>
static void Call(Request::Hook<Reply> hook, std::shared_ptr<const Reply> reply, Request& request) {
  hook(reply, request);
}

void Request::HandleParsedServiceResponse(const std::shared_ptr<const Client::ParsedServiceResponse>& parsed) {
  ++SubmissionCounter;
  Call(_parsedServiceResponseHandler, parsed, *this);
}

void Request::HandleErrorResponse(const std::shared_ptr<const Client::ErrorResponse>& error) {
  ++SubmissionCounter;
  Call(_errorResponseHandler, error, *this);
}

void Request::HandleSuccessCallback() { Call(_successCallbackHandler, ParsedResponse, *this); }

void Request::HandleErrorCallback() { Call(_errorCallbackHandler, ErrorResponse, *this); }

std::shared_ptr<ParsedServiceResponse> Request::ParseResponseWrapper(std::span<const uint8_t> bytes) const {
  auto parsed = GetResponseParser()(bytes);
  parsed->Context = Context;
  return parsed;
}

std::shared_ptr<const TCustomError> Request::ParseError(std::span<const uint8_t> bytes) {
  return ThriftConvert::DeserializeObject<TCustomError>(bytes);
}

Engine::Bytes EncodeBody(const TBase* data) { return ThriftConvert::SerializeObject(data); }

}  // namespace Quib::Client
