#include "app/samples/server/SampleServer.h"

#include <thread>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EachRecord.h"
#include "app/samples/server/Endpoint.h"
#include "client/ServiceResponse.h"
#include "client/ThriftConvert.h"
#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "protocol/envelope.h"
#include "protocol/operations.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"

namespace Quib::Samples {

// ---- Responses

struct Refusal {  // thrown to end a call
  int32_t Status = Client::ErrorResponse::HTTP_STATUS_CUSTOM_ERROR;
  Client::TCustomError Reason;
};

Endpoint::Endpoint(const char* path, Access access, Function function, Caller call)
    : _access(access), _function(function), _call(call) {
  All()[path] = this;
}
Endpoint::Endpoint(const char* path, const Client::RecordTable& record, const char* file, Access access)
    : Endpoint(path, access, nullptr, [](const Endpoint& endpoint, ServerCall& serverCall) {
        serverCall._response.reset(endpoint._record->Make());
        ReadAuthored(endpoint._file, *serverCall._response);
      }) {
  _record = &record;
  _file = file;
}
std::map<std::string, const Endpoint*>& Endpoint::All() {
  static std::map<std::string, const Endpoint*> all;
  return all;
}

Client::TBase& ServerCall::Read(Record record) {
  _request = std::move(record);
  const auto* bytes = reinterpret_cast<const uint8_t*>(_body.data());
  if (!_body.empty()) Client::ThriftConvert::Read({bytes, _body.size()}, *_request, Client::WireFormat::Compact);
  return *_request;
}

ServerPlayer& ServerCall::Player() const {
  auto player = World.Players.find(_playerId);
  if (player == World.Players.end()) throw Refusal{401, {}};
  return player->second;
}

static Refusal RefusalWith(Client::TECustomErrorType type, const std::string& info = "") {
  Refusal refusal;
  refusal.Reason.Type = type;
  if (!info.empty()) refusal.Reason.Info = info;
  return refusal;
}

void ServerCall::Refuse(Client::TECustomErrorType type, const std::string& info) { throw RefusalWith(type, info); }

// ---- Handling a call

static std::string Encoded(const Client::TBase& record) {
  const Engine::Bytes bytes = Client::ThriftConvert::SerializeObject(record);
  return {bytes.begin(), bytes.end()};
}

static LoopbackServer::Page PageOf(const Refusal& refusal) {
  return {refusal.Reason.Type.IsSet() ? Encoded(refusal.Reason) : "", refusal.Status};
}

static std::string HeaderOf(const LoopbackServer::Request& request, const std::string& name) {
  const std::string start = name + ": ";
  for (size_t at = 0; at < request.Headers.size(); at = request.Headers.find('\n', at) + 1) {
    if (request.Headers.compare(at, start.size(), start) != 0) continue;
    at += start.size();
    return request.Headers.substr(at, request.Headers.find('\n', at) - at);
  }
  return "";
}

// Compresses the response if the client accepts that. A response that breaks off on purpose stays as it is, because its
// length is counted uncompressed.
static LoopbackServer::Page PackedFor(const LoopbackServer::Request& request, LoopbackServer::Page page) {
  const bool isWanted = HeaderOf(request, "accept-encoding").find("gzip") != std::string::npos;
  if (!isWanted || page.Body.empty() || page.Then != LoopbackServer::Fault::None) return page;
  page.Body = Packed(page.Body);
  page.Headers.emplace_back("Content-Encoding: gzip");
  return page;
}

static std::string PathOf(const LoopbackServer::Request& request) {
  return request.Target.substr(0, request.Target.find('?'));
}

static bool IsWhole(const std::string& body, const Client::RecordTable& due) {
  const std::unique_ptr<Client::TBase> record(due.Make());
  try {
    Client::ThriftConvert::Read({reinterpret_cast<const uint8_t*>(body.data()), body.size()}, *record,
                                Client::WireFormat::Compact);
  } catch (const Engine::SerializationError&) { return false; }
  return Encoded(*record) == body;  // otherwise the body contains fields that the record doesn't have
}
// Refuses the call unless its body is the record of the operation, and nothing else.
static void CheckBody(const LoopbackServer::Request& request) {
  const auto operation = std::ranges::find(Client::Operations(), PathOf(request), &Client::Operation::Path);
  if (operation == Client::Operations().end()) return;
  const Client::RecordTable* due = request.Method == "GET" ? nullptr : operation->Request;
  if (due ? !request.Body.empty() && IsWhole(request.Body, *due) : request.Body.empty()) return;
  const std::string problem = due ? "The body isn't a " + std::string(due->Name) : "The body should be empty";
  Engine::Log::Error("The sample server rejects " + request.Target + ": " + problem);
  ServerCall::Refuse(Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, problem);
}

// Returns a clock that advances with each call, so that the game can tell which of two responses is newer.
static auto SystemTime() {
  return [last = int64_t(0)]() mutable {
    using namespace std::chrono;
    return last =
               std::max<int64_t>(last + 1, duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
  };
}

static LoopbackPlace OpeningLater(LoopbackPlace place) {
  place.OpensLater = true;
  return place;
}
SampleServer::SampleServer() : SampleServer({}, false) {}
SampleServer::SampleServer(const LoopbackPlace& place) : SampleServer(place, true) {}
SampleServer::SampleServer(const LoopbackPlace& place, bool isShared)
    : _clock(SystemTime()), _web(OpeningLater(place)) {
  _world.IsShared = isShared;
  if (isShared) {
    _web.ForgetRequests();
    _web.HandOver("GET /app/", [this](int caller) { Channel.Adopt(caller); });
  }
  _web.Through([this](const auto& request, const auto& page) {
    const Page passed = PackedFor(request, Pass(request, page));
    const auto start = std::chrono::steady_clock::now();
    std::optional<LoopbackServer::Withheld> withheld;
    while (std::chrono::steady_clock::now() - start < DelayOf(PathOf(request))) {
      if (!withheld) withheld.emplace();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return passed;
  });
  _web.Serve("/", [](const LoopbackServer::Request& request) {
    Engine::Log::Error("The sample server has no endpoint for " + request.Target);
    return Page{"", 404};
  });
  for (const auto& [path, endpoint] : Endpoint::All()) {
    _web.Serve(path, [this, endpoint](const LoopbackServer::Request& request) { return Reply(*endpoint, request); });
  }
  PublishContent(_web);
  _web.Open();  // last, since a game that has waited for a restart of the server connects at once
}

LoopbackServer::Page SampleServer::Pass(const LoopbackServer::Request& request,
                                        const LoopbackServer::Responder& respond) {
  std::lock_guard lock(_lock);
  const auto fault = TakeFault(PathOf(request));
  Page page;
  if (!fault || fault->Kind >= Fault::Broken) {
    page = respond(request);
  } else if (fault->Kind == Fault::Refused) {
    page = PageOf(RefusalWith(fault->Reason));
  } else {
    page = {"Nothing goes right today", 500};
  }
  page.Headers.push_back("X-Server-Time: " + std::to_string(Time()));
  if (!fault) return page;
  if (fault->Kind == Fault::Garbled) page.Body = "<html>Welcome to our hotel</html>", page.Status = 200;
  if (fault->Kind == Fault::Silence) page.Then = LoopbackServer::Fault::Stalls;
  if (fault->Kind == Fault::Swallowed) page.Then = LoopbackServer::Fault::HangsUp;
  if (fault->Kind == Fault::Broken) {
    if (page.Body.empty()) page.Body = "  ", page.Status = 200;
    page.Then = LoopbackServer::Fault::Closes;
    page.Sent = page.Body.size() / 2;
  }
  return page;
}

LoopbackServer::Page SampleServer::Reply(const Endpoint& endpoint, const LoopbackServer::Request& request) {
  try {
    const std::string body = Call(endpoint, request);
    return {body, body.empty() ? 204 : 200};
  } catch (const Refusal& refusal) {
    if (refusal.Reason.Type.IsSet()) {
      Engine::Log::Info("The sample server rejects " + PathOf(request) + ": " +
                        Engine::EnumName(Client::TECustomErrorType(refusal.Reason.Type)) + " " + refusal.Reason.Info);
    }
    return PageOf(refusal);
  } catch (const std::exception& error) {
    Engine::Log::Error("The sample server failed at " + request.Target + ": " + error.what());
    return {"", 500};
  }
}

// Removes fields with the value 0, unless their default is a different one. Records that become empty are still sent.
// So is a PlayerScore of 0: in a tournament, a player without a score hasn't fought yet.
static void LeaveOutZeros(Client::TBase& response) {
  using Client::FieldAccess, Client::WireType;
  static constexpr size_t sizes[] = {0, 1, 1, 2, 4, 8, 8};  // by WireType
  static constexpr char zero[8] = {};
  ForEachRecord(response, [](Client::TBase& record) {
    std::unique_ptr<Client::TBase> fresh;
    for (const Client::FieldEntry& field : record.Table()) {
      char& isSet = reinterpret_cast<char*>(&record)[field.FlagOffset];
      if (field.Type == WireType::Record) isSet = FieldAccess::IsSet(field, record);
      if (field.Type >= WireType::Text || !isSet) continue;
      if (std::memcmp(FieldAccess::At(record, field.Offset), zero, sizes[size_t(field.Type)]) != 0) continue;
      if (std::string_view(field.Name) == "PlayerScore") continue;
      if (!fresh) fresh.reset(record.Table().Make());
      isSet = FieldAccess::IsSet(field, *fresh);
    }
  });
}

// Fills in the server's address for pictures. They are authored with the address for a game in this process.
static void ReplaceAddresses(Client::TBase& response, const std::string& host) {
  static const std::string authored = "https://cdn/";
  ChangeTexts(response, [&](std::string& text) {
    if (text.starts_with(authored)) text.replace(0, authored.size(), "https://" + host + "/");
  });
}

std::string SampleServer::Call(const Endpoint& endpoint, const LoopbackServer::Request& request) {
  std::lock_guard lock(_lock);  // one call at a time, even if a test's own gate forwards calls
  Client::TResponseWrapper reply;
  ServerCall call(_world, Channel, Time(), request.Target, reply);
  call._body = request.Body;
  if (auto token = _world.Tokens.find(HeaderOf(request, "accesstoken")); token != _world.Tokens.end()) {
    call._playerId = token->second;
  }
  if (endpoint._access == Endpoint::Players) {
    call.Player();
    CheckVersion(_world, HeaderOf(request, "x-client-dmversion"));
  }
  CheckBody(request);
  if (_world.IsShared) call.ContentHost = HeaderOf(request, "host");  // the caller knows this machine by that name
  endpoint._call(endpoint, call);
  if (!call._text.empty()) return call._text;
  if (_world.IsShared && call._response) ReplaceAddresses(*call._response, call.ContentHost);
  if (call._response) LeaveOutZeros(*call._response);
  LeaveOutZeros(reply);
  if (_change && call._response) _change(*call._response);
  if (call._response) reply.ThriftResponseData = Client::ThriftConvert::SerializeObject(*call._response);
  if (_change) _change(reply);
  const std::string body = Encoded(reply);
  return body == Encoded(Client::TResponseWrapper()) ? "" : body;
}

void SampleServer::RunAsPlayer(const std::function<void(ServerCall&)>& action) {
  std::lock_guard lock(_lock);
  Client::TResponseWrapper unreceived;
  ServerCall call(_world, Channel, Time(), "", unreceived);
  call._playerId = _world.Players.begin()->first;
  try {
    action(call);
  } catch (const Refusal& refusal) {
    throw Engine::InvalidOperationError(
        "The server rejects the request: " + Engine::EnumName(Client::TECustomErrorType(refusal.Reason.Type)) + " " +
        refusal.Reason.Info);
  }
}

// ---- Simulated errors

const std::string& SampleServer::RequireEndpointPath(const std::string& path) const {
  if (path.empty() || _web.Serves(path) || _web.Count(path) > 0) return path;
  throw Engine::ArgumentError("The sample server has no endpoint for " + path);
}

void SampleServer::InjectFault(const std::string& path, Fault fault, int32_t times) {
  std::lock_guard lock(_lock);
  _pendingFaults.push_back(
      {RequireEndpointPath(path), fault, times, Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION});
}
void SampleServer::Refuse(const std::string& path, Client::TECustomErrorType type, int32_t times) {
  std::lock_guard lock(_lock);
  _pendingFaults.push_back({RequireEndpointPath(path), Fault::Refused, times, type});
}
void SampleServer::DelayResponses(const std::string& path, int32_t milliseconds) {
  std::lock_guard lock(_lock);
  _delays[RequireEndpointPath(path)] = milliseconds;
}
void SampleServer::ClearFaults() {
  std::lock_guard lock(_lock);
  _pendingFaults.clear();
  _delays.clear();
}

void SampleServer::AlterResponses(std::function<void(Client::TBase&)> change) {
  std::lock_guard lock(_lock);
  _change = std::move(change);
}

std::chrono::milliseconds SampleServer::DelayOf(const std::string& path) const {
  std::lock_guard lock(_lock);
  const auto delay =
      std::ranges::find_if(_delays, [&](const auto& one) { return LoopbackServer::IsBelow(path, one.first); });
  return std::chrono::milliseconds(delay == _delays.end() ? 0 : delay->second);
}

std::optional<SampleServer::PendingFault> SampleServer::TakeFault(const std::string& path) {
  auto fault = std::ranges::find_if(
      _pendingFaults, [&](const PendingFault& one) { return one.Left > 0 && LoopbackServer::IsBelow(path, one.Path); });
  if (fault == _pendingFaults.end()) return {};
  --fault->Left;
  return *fault;
}

// ---- The server's data

// Returns the address of the game's server with its content, then that of the realtime service.
std::string SampleServer::Address() const { return _web.Address() + " " + Channel.Address(); }

void SampleServer::ConnectTo(const std::string& address) {
  const size_t space = address.find(' ');
  const std::string web = address.substr(0, space);
  Engine::WebRequest::Route(QuibServiceConfiguration::Instance().APIEndpoint, web);
  Engine::WebRequest::Route("https://cdn", web);
  Engine::WebRequest::Route("wss://", address.substr(space + 1) + "/");
}

int64_t SampleServer::Time() const {
  std::lock_guard lock(_lock);
  return _clock();
}
void SampleServer::SetClock(std::function<int64_t()> clock) {
  std::lock_guard lock(_lock);
  _clock = std::move(clock);
}

int32_t SampleServer::Count(const std::string& path) const { return _web.Count(RequireEndpointPath(path)); }
std::vector<std::string> SampleServer::RequestedPaths() const {
  std::vector<std::string> paths;
  for (const auto& request : _web.Requests()) paths.push_back(PathOf(request));
  return paths;
}

}  // namespace Quib::Samples
