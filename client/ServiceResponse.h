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
  static constexpr int32_t Unanswered = 408;

  ErrorResponse(int32_t code, std::shared_ptr<const TCustomError> parsedError, Engine::Any context)
      : Code(code), customError(std::move(parsedError)), Context(std::move(context)) {}
  static ErrorResponse Refusal(TECustomErrorType reason, const std::string& info = "");  // of the client's own making

  bool Refuses(TECustomErrorType reason) const;  // the game's rules refuse the request, for this reason
  bool IsSilent() const;                         // there is no answer, or none that can be read
  // The server may have done what it was asked for, without the client hearing of it.
  bool MayBeDone() const;

  int32_t Code;  // the status; Unanswered when the server could not be reached, 0 for an answer that could not be read
  std::shared_ptr<const TCustomError> customError;  // of a refusal by the game's rules, else null
  Engine::Any Context;                              // the request's
  bool PlayerKnows = false;                         // the player has been told: nobody else shows the failure
  bool IsRepeat = false;  // an earlier attempt got no answer: a refusal may only say that it has succeeded
};

// An answer, with all that the call has changed for the player.
class ParsedServiceResponse {
 public:
  virtual ~ParsedServiceResponse();

  // The answer itself; null when the call has none.
  const std::shared_ptr<const TBase>& GetServiceResponse() const { return _serviceResponse; }
  const Nested<TListPlayerModelsResponse>& ModifiedPlayerModels() const;
  const Nested<TListSharedModelsResponse>& ModifiedSharedModels() const;
  const Field<SortedSet<std::string>>& RemovedItemsIds() const;
  const Field<SortedMap<std::string, std::vector<int32_t>>>& EventLeaderboardsDeltas() const;  // points by leaderboard
  const Field<std::vector<TRequestItemDrop>>& RequestItemDrops() const;

  Engine::Any Context;              // the request's
  int64_t ServerTime = 0;           // when the server gave it, in Unix milliseconds; 0: it did not say
  int64_t AskedAt = 0, CameAt = 0;  // its places in the order in which all requests went out and all answers came
  bool IsLost = false;  // only the status has come, which promises more: a gateway has dropped the server's words

 protected:
  // `table`: of the answer's kind, null for none.
  ParsedServiceResponse(std::span<const uint8_t> body, const RecordTable* table);

 private:
  std::shared_ptr<const TBase> _serviceResponse;
  std::shared_ptr<const TResponseWrapper> _wrapper;  // never null
};

// TBase stands for calls whose answer has no record of its own.
template <class TR>
class TypedParsedServiceResponse : public ParsedServiceResponse {
 public:
  explicit TypedParsedServiceResponse(std::span<const uint8_t> body) : ParsedServiceResponse(body, TableOfAnswer()) {}

  std::shared_ptr<const TR> ServiceResponse() const { return std::static_pointer_cast<const TR>(GetServiceResponse()); }

 private:
  static const RecordTable* TableOfAnswer() {
    if constexpr (std::same_as<TR, TBase>) {
      return nullptr;
    } else {
      return &TR::Own;
    }
  }
};

}  // namespace Quib::Client
