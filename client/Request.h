#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>

#include "client/ServiceResponse.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib::Client {

ENUM(ERequestState, AwaitingRequest, AwaitingResponse, Error, Success);

// One call to the game server: what is sent, how far it has come and, once there, the reply. The queue shares it with
// whoever made it; a call is never copied.
class Request : public Engine::Object, public std::enable_shared_from_this<Request> {
 public:
  static constexpr int32_t Timeout = 300000000;  // milliseconds, for the whole exchange
  static constexpr float TempForcedTimeout = 0;  // seconds, for the transport; 0: its own
  template <class Reply>
  using Hook = Engine::Callback<void(const std::shared_ptr<const Reply>&, Request&)>;

  Request(std::string method, std::string path, Engine::Any context);
  Request(const Request&) = delete;
  ~Request() override;

  const std::string& GetMethod() const { return _method; }
  std::string GetPath() const { return BasePath + _path; }
  int32_t Hash() const;  // the same for the request's whole life, whatever its headers
  virtual Engine::Bytes GetRequestBuffer() const { return {}; }

  // Forgets the reply and lets go of the exchange; the request may then be sent anew.
  void Invalidate();
  void SetRequestInvalidatedHandler(Engine::Callback<void(Request&)> handler);

  // ---- A reply's way. First it comes from the server, and is counted…
  void HandleParsedServiceResponse(const std::shared_ptr<const Client::ParsedServiceResponse>& parsed);
  void HandleErrorResponse(const std::shared_ptr<const Client::ErrorResponse>& error);
  // … then the queue stores it in the request…
  void SetParsedServiceResponseHandler(Hook<Client::ParsedServiceResponse> handler) {
    _parsedServiceResponseHandler = std::move(handler);
  }
  void SetErrorHandler(Hook<Client::ErrorResponse> handler) { _errorResponseHandler = std::move(handler); }
  // … until the request's turn has come…
  void HandleSuccessCallback();
  void HandleErrorCallback();
  // … and the queue hands it to the caller, or sends the request again.
  void SetSuccessCallbackHandler(Hook<Client::ParsedServiceResponse> handler) {
    _successCallbackHandler = std::move(handler);
  }
  void SetErrorCallbackHandler(Hook<Client::ErrorResponse> handler) { _errorCallbackHandler = std::move(handler); }

  // Reads an answer of this kind; damaged bytes throw, as in ThriftConvert. It knows nothing of the request, so that
  // any thread may call it.
  using AnswerParser = std::shared_ptr<Client::ParsedServiceResponse> (*)(std::span<const uint8_t> bytes);
  virtual AnswerParser GetAnswerParser() const = 0;
  std::shared_ptr<Client::ParsedServiceResponse> ParseResponseWrapper(std::span<const uint8_t> bytes) const;
  static std::shared_ptr<const TCustomError> ParseError(std::span<const uint8_t> bytes);

  // What the caller has asked to be told.
  void OnErrorCallback(const Client::ErrorResponse& error) const { ErrorCallback(error); }
  virtual void OnParsedServiceResponseCallback(const Client::ParsedServiceResponse& parsed) const = 0;
  virtual void OnResponseCallback(const std::shared_ptr<const TBase>& response) const = 0;

  std::string MakeRequestStackTrace;  // the caller's, when the setup asks for it
  int32_t Tag = 0;                    // the caller's group
  std::string BasePath;
  bool IsEngineTimeout = false;  // the transport has failed
  std::map<std::string, std::string> Headers;
  void SetHeader(const std::string& name, const std::string& value);
  Engine::Any Context;  // the caller's; every reply carries it
  ERequestState RequestState = ERequestState::AwaitingRequest;
  ERequestState RequestStateDebug() const { return RequestState; }
  bool HasDataModelError = false;               // the stored reply says that the catalogue is outdated
  bool HadOtherDataModelErrorsInQueue = false;  // another one's reply said so while this one waited
  int64_t AskedAt = 0;                          // as in its answer
  int32_t SubmissionCounter = 0;                // replies of its whole life, good or bad
  bool WentUnanswered = false;                  // an attempt since its last good reply got no answer
  // What the call is to the game, as its caller has said it: see CallRules. Whoever handles its failure reads it here.
  bool SendsOnce = false, ChangesNothing = false, DecidesBattle = false, StartNeedsIt = false;
  std::shared_ptr<const Client::ParsedServiceResponse> ParsedResponse;
  std::shared_ptr<const Client::ErrorResponse> ErrorResponse;
  Engine::Callback<void(const Client::ErrorResponse&)> ErrorCallback;

 private:
  std::string _method, _path;
  Engine::Callback<void(Request&)> _requestInvalidated;
  Hook<Client::ErrorResponse> _errorResponseHandler, _errorCallbackHandler;
  Hook<Client::ParsedServiceResponse> _parsedServiceResponseHandler, _successCallbackHandler;
};

// A request whose answer is a TR. Any callback may be empty. TBase stands for no answer: what comes is null.
template <class TR>
class TypedRequest : public Request {
 public:
  using Answer = TR;
  using ErrorHandler = Engine::Callback<void(const Client::ErrorResponse&)>;
  using ResponseHandler = Engine::Callback<void(const std::shared_ptr<const TR>&)>;
  using ParsedServiceResponseHandler = Engine::Callback<void(const TypedParsedServiceResponse<TR>&)>;

  TypedRequest(std::string method, std::string path, ErrorHandler errorCallback, ResponseHandler responseCallback,
               ParsedServiceResponseHandler parsedServiceResponseCallback, Engine::Any context)
      : Request(std::move(method), std::move(path), std::move(context)),
        ResponseCallback(std::move(responseCallback)),
        ParsedServiceResponseCallback(std::move(parsedServiceResponseCallback)) {
    ErrorCallback = std::move(errorCallback);
  }

  AnswerParser GetAnswerParser() const override {
    return [](std::span<const uint8_t> bytes) -> std::shared_ptr<Client::ParsedServiceResponse> {
      return std::make_shared<TypedParsedServiceResponse<TR>>(bytes);
    };
  }
  void OnParsedServiceResponseCallback(const Client::ParsedServiceResponse& parsed) const override {
    ParsedServiceResponseCallback(dynamic_cast<const TypedParsedServiceResponse<TR>&>(parsed));
  }
  void OnResponseCallback(const std::shared_ptr<const TBase>& response) const override {
    ResponseCallback(std::static_pointer_cast<const TR>(response));
  }

  ResponseHandler ResponseCallback;                            // the answer alone
  ParsedServiceResponseHandler ParsedServiceResponseCallback;  // with what the call has changed
};

// A request that sends a T, or an empty body without one. TBase stands for a record of any kind.
template <class T, class TR>
class DataRequest : public TypedRequest<TR> {
 public:
  using Sent = T;

  DataRequest(std::string method, std::string path, std::shared_ptr<const T> data,
              typename TypedRequest<TR>::ErrorHandler errorCallback,
              typename TypedRequest<TR>::ResponseHandler responseCallback,
              typename TypedRequest<TR>::ParsedServiceResponseHandler parsedServiceResponseCallback,
              Engine::Any context = {})
      : TypedRequest<TR>(std::move(method), std::move(path), std::move(errorCallback), std::move(responseCallback),
                         std::move(parsedServiceResponseCallback), std::move(context)),
        Data(std::move(data)) {}

  Engine::Bytes GetRequestBuffer() const override { return EncodeBody(Data.get()); }

  std::shared_ptr<const T> Data;
};
Engine::Bytes EncodeBody(const TBase* data);

// What is asked for in the player's name.
struct IAuthenticatedDataRequest {
  virtual ~IAuthenticatedDataRequest() = default;
  virtual void SetAccessToken(const std::string& accessToken) = 0;
};

template <class T, class TR>
class AuthenticatedDataRequest : public DataRequest<T, TR>, public IAuthenticatedDataRequest {
 public:
  using DataRequest<T, TR>::DataRequest;

  void SetAccessToken(const std::string& accessToken) override { this->SetHeader("accessToken", accessToken); }
};

}  // namespace Quib::Client
