#pragma once

#include <memory>

#include "client/Record.h"
#include "engine/core/Any.h"

namespace Quib::Client {

struct TCustomError;
struct TListPlayerModelsResponse;
struct TListSharedModelsResponse;
struct TRequestItemDrop;
struct TResponseWrapper;
enum class TECustomErrorType : int32_t;

struct IResponse {
  virtual ~IResponse() = default;
};

// Why a request failed.
struct ErrorResponse : IResponse {
  static constexpr int32_t HTTP_STATUS_CUSTOM_ERROR = 299;
  static constexpr int32_t NoResponse = 408;

  ErrorResponse(int32_t code, std::shared_ptr<const TCustomError> parsedError, Engine::Any context)
      : Code(code), customError(std::move(parsedError)), Context(std::move(context)) {}
  static ErrorResponse Refusal(TECustomErrorType reason, const std::string& info = "");  // created by the client itself

  bool IsRefusal() const { return customError != nullptr; }  // by the rules of the game
  bool Refuses(TECustomErrorType reason) const;              // is a refusal for this reason
  bool HasNoResponse() const;                                // true if there was no valid response
  // True if the server may have executed the request although the client got no confirmation.
  bool MayHaveBeenExecuted() const;

  int32_t Code;  // the HTTP status; NoResponse if the server wasn't reached or failed, 0 if its response can't be read
  std::shared_ptr<const TCustomError> customError;  // why the server refuses the request; null unless IsRefusal
  Engine::Any Context;                              // that of the request
  bool IsShownToPlayer = false;                     // the player has been told, so others don't show the error
  bool IsRetry = false;  // an earlier attempt got no response: a refusal may mean that it succeeded
};

// A response with everything that the call has changed for the player.
class ParsedServiceResponse {
 public:
  virtual ~ParsedServiceResponse();

  // The response data; null if the call returns none.
  const std::shared_ptr<const TBase>& GetServiceResponse() const { return _serviceResponse; }
  const Nested<TListPlayerModelsResponse>& ModifiedPlayerModels() const;
  const Nested<TListSharedModelsResponse>& ModifiedSharedModels() const;
  const Field<SortedSet<std::string>>& RemovedItemsIds() const;
  const Field<SortedMap<std::string, std::vector<int32_t>>>& EventLeaderboardsDeltas() const;  // points per leaderboard
  const Field<std::vector<TRequestItemDrop>>& RequestItemDrops() const;

  Engine::Any Context;                 // that of the request
  int64_t ServerTime = 0;              // server time of the response in Unix milliseconds; 0 if missing
  int64_t SentAt = 0, ReceivedAt = 0;  // positions in the common order of sent requests and received responses
  bool IsBodyMissing = false;          // status 200 arrived without the promised data: a gateway has dropped them

 protected:
  // `table`: of the response's type, null if there is none.
  ParsedServiceResponse(std::span<const uint8_t> body, const RecordTable* table);

 private:
  std::shared_ptr<const TBase> _serviceResponse;
  std::shared_ptr<const TResponseWrapper> _wrapper;  // never null
};

// TR is TBase for calls without response data.
template <class TR>
class TypedParsedServiceResponse : public ParsedServiceResponse {
 public:
  explicit TypedParsedServiceResponse(std::span<const uint8_t> body) : ParsedServiceResponse(body, ResponseTable()) {}

  std::shared_ptr<const TR> ServiceResponse() const { return std::static_pointer_cast<const TR>(GetServiceResponse()); }

 private:
  static const RecordTable* ResponseTable() {
    if constexpr (std::same_as<TR, TBase>) {
      return nullptr;
    } else {
      return &TR::Own;
    }
  }
};

}  // namespace Quib::Client
