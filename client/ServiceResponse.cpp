#include "client/ServiceResponse.h"

#include "client/RecordTable.h"
#include "client/ThriftConvert.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"

namespace Quib::Client {

ErrorResponse ErrorResponse::Refusal(TECustomErrorType reason, const std::string& info) {
  auto refusal = std::make_shared<TCustomError>();
  refusal->Type = reason;
  refusal->Info = info;
  return {HTTP_STATUS_CUSTOM_ERROR, std::move(refusal), {}};
}

bool ErrorResponse::Refuses(TECustomErrorType reason) const { return customError && customError->Type == reason; }

bool ErrorResponse::HasNoResponse() const {
  static constexpr int32_t codes[] = {0, 306, NoResponse, 502, 504};  // 306: the plain transport got no response
  return std::ranges::find(codes, Code) != std::end(codes);
}

// Includes a database failure, which may have happened after the server executed the request.
bool ErrorResponse::MayHaveBeenExecuted() const {
  return HasNoResponse() || Refuses(TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION);
}

ParsedServiceResponse::ParsedServiceResponse(std::span<const uint8_t> body, const RecordTable* table) {
  auto wrapper = std::make_shared<TResponseWrapper>();
  size_t room = MaxElementBytes;  // shared by both parts
  if (!body.empty()) room = ThriftConvert::Read(body, *wrapper, WireFormat::Compact, room);
  if (table && wrapper->ThriftResponseData.IsSet()) {
    std::shared_ptr<TBase> response(table->Make());
    ThriftConvert::Read(wrapper->ThriftResponseData, *response, WireFormat::Compact, room);
    _serviceResponse = std::move(response);
    wrapper->ThriftResponseData = {};  // already parsed, and as large as the body
  }
  _wrapper = std::move(wrapper);
}

ParsedServiceResponse::~ParsedServiceResponse() = default;

const Nested<TListPlayerModelsResponse>& ParsedServiceResponse::ModifiedPlayerModels() const {
  return _wrapper->ModifiedPlayerModels;
}
const Nested<TListSharedModelsResponse>& ParsedServiceResponse::ModifiedSharedModels() const {
  return _wrapper->ModifiedSharedModels;
}
const Field<SortedSet<std::string>>& ParsedServiceResponse::RemovedItemsIds() const {
  return _wrapper->RemovedModelIds;
}
const Field<SortedMap<std::string, std::vector<int32_t>>>& ParsedServiceResponse::EventLeaderboardsDeltas() const {
  return _wrapper->EventLeaderboardsDeltas;
}
const Field<std::vector<TRequestItemDrop>>& ParsedServiceResponse::RequestItemDrops() const {
  return _wrapper->RequestItemDrops;
}

}  // namespace Quib::Client
