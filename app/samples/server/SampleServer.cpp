#include "app/samples/server/SampleServer.h"

#include <thread>

#include "app/samples/server/Answer.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EachRecord.h"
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

Answer::Answer(const char* path, Askers askers, Function function, Caller call)
    : _askers(askers), _function(function), _call(call) {
  All()[path] = this;
}
Answer::Answer(const char* path, const Client::RecordTable& record, const char* file, Askers askers)
    : Answer(path, askers, nullptr, [](const Answer& answer, Visit& visit) {
        visit._told.reset(answer._record->Make());
        ReadAuthored(answer._file, *visit._told);
      }) {
  _record = &record;
  _file = file;
}
std::map<std::string, const Answer*>& Answer::All() {
  static std::map<std::string, const Answer*> all;
  return all;
}

Client::TBase& Visit::Read(Record record) {
  _asked = std::move(record);
  const auto* bytes = reinterpret_cast<const uint8_t*>(_body.data());
  if (!_body.empty()) Client::ThriftConvert::Read({bytes, _body.size()}, *_asked, Client::WireFormat::Compact);
  return *_asked;
}

ServerPlayer& Visit::Player() const {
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

void Visit::Refuse(Client::TECustomErrorType type, const std::string& info) { throw RefusalWith(type, info); }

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
  if (!isWanted || page.Body.empty() || page.Then != LoopbackServer::Mishap::None) return page;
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
  const std::string problem = due ? "Its body is no " + std::string(due->Name) : "It has a body";
  Engine::Log::Error("The sample server refuses " + request.Target + ": " + problem);
  Visit::Refuse(Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, problem);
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
    _web.HandOver("GET /app/", [this](int caller) { Channel.Take(caller); });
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
    Engine::Log::Error("The sample server has no answer to " + request.Target);
    return Page{"", 404};
  });
  for (const auto& [path, answer] : Answer::All()) {
    _web.Serve(path, [this, answer](const LoopbackServer::Request& request) { return Reply(*answer, request); });
  }
  PublishContent(_web);
  _web.Open();  // a game that has waited for a restart of the server connects at once
}

LoopbackServer::Page SampleServer::Pass(const LoopbackServer::Request& request, const LoopbackServer::Answer& answer) {
  std::lock_guard lock(_lock);
  const auto trouble = TakeTrouble(PathOf(request));
  Page page;
  if (!trouble || trouble->Kind >= Mishap::Broken) {
    page = answer(request);
  } else if (trouble->Kind == Mishap::Refused) {
    page = PageOf(RefusalWith(trouble->Reason));
  } else {
    page = {"Nothing goes right today", 500};
  }
  page.Headers.push_back("X-Server-Time: " + std::to_string(Time()));
  if (!trouble) return page;
  if (trouble->Kind == Mishap::Garbled) page.Body = "<html>Welcome to our hotel</html>", page.Status = 200;
  if (trouble->Kind == Mishap::Silence) page.Then = LoopbackServer::Mishap::Stalls;
  if (trouble->Kind == Mishap::Swallowed) page.Then = LoopbackServer::Mishap::HangsUp;
  if (trouble->Kind == Mishap::Broken) {
    if (page.Body.empty()) page.Body = "  ", page.Status = 200;
    page.Then = LoopbackServer::Mishap::Closes;
    page.Sent = page.Body.size() / 2;
  }
  return page;
}

LoopbackServer::Page SampleServer::Reply(const Answer& answer, const LoopbackServer::Request& request) {
  try {
    const std::string body = Call(answer, request);
    return {body, body.empty() ? 204 : 200};
  } catch (const Refusal& refusal) {
    if (refusal.Reason.Type.IsSet()) {
      Engine::Log::Info("The sample server refuses " + PathOf(request) + ": " +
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
static void LeaveOutZeros(Client::TBase& told) {
  using Client::FieldAccess, Client::WireType;
  static constexpr size_t sizes[] = {0, 1, 1, 2, 4, 8, 8};  // by WireType
  static constexpr char zero[8] = {};
  ForEachRecord(told, [](Client::TBase& record) {
    std::unique_ptr<Client::TBase> fresh;
    for (const Client::FieldEntry& field : record.Table()) {
      char& isSet = reinterpret_cast<char*>(&record)[field.FlagPlace];
      if (field.Type == WireType::Record) isSet = FieldAccess::IsSet(field, record);
      if (field.Type >= WireType::Text || !isSet) continue;
      if (std::memcmp(FieldAccess::At(record, field.Place), zero, sizes[size_t(field.Type)]) != 0) continue;
      if (std::string_view(field.Name) == "PlayerScore") continue;
      if (!fresh) fresh.reset(record.Table().Make());
      isSet = FieldAccess::IsSet(field, *fresh);
    }
  });
}

// Fills in the server's address for pictures. They are authored with the address for a game in this process.
static void TellAddresses(Client::TBase& told, const std::string& host) {
  static const std::string authored = "https://cdn/";
  ChangeTexts(told, [&](std::string& text) {
    if (text.starts_with(authored)) text.replace(0, authored.size(), "https://" + host + "/");
  });
}

std::string SampleServer::Call(const Answer& answer, const LoopbackServer::Request& request) {
  std::lock_guard lock(_lock);  // one call at a time, even if a test's own gate forwards calls
  Client::TResponseWrapper reply;
  Visit visit(_world, Channel, Time(), request.Target, reply);
  visit._body = request.Body;
  if (auto known = _world.Tokens.find(HeaderOf(request, "accesstoken")); known != _world.Tokens.end()) {
    visit._playerId = known->second;
  }
  if (answer._askers == Answer::Players) {
    visit.Player();
    CheckVersion(_world, HeaderOf(request, "x-client-dmversion"));
  }
  CheckBody(request);
  if (_world.IsShared) visit.ContentHost = HeaderOf(request, "host");  // the caller knows this machine by that name
  answer._call(answer, visit);
  if (!visit._text.empty()) return visit._text;
  if (_world.IsShared && visit._told) TellAddresses(*visit._told, visit.ContentHost);
  if (visit._told) LeaveOutZeros(*visit._told);
  LeaveOutZeros(reply);
  if (_change && visit._told) _change(*visit._told);
  if (visit._told) reply.ThriftResponseData = Client::ThriftConvert::SerializeObject(*visit._told);
  if (_change) _change(reply);
  const std::string body = Encoded(reply);
  return body == Encoded(Client::TResponseWrapper()) ? "" : body;
}

void SampleServer::Act(const std::function<void(Visit&)>& deed) {
  std::lock_guard lock(_lock);
  Client::TResponseWrapper unheard;
  Visit visit(_world, Channel, Time(), "", unheard);
  visit._playerId = _world.Players.begin()->first;
  try {
    deed(visit);
  } catch (const Refusal& refusal) {
    throw Engine::InvalidOperationError(
        "The server refuses: " + Engine::EnumName(Client::TECustomErrorType(refusal.Reason.Type)) + " " +
        refusal.Reason.Info);
  }
}

// ---- Simulated errors

const std::string& SampleServer::Known(const std::string& path) const {
  if (path.empty() || _web.Serves(path) || _web.Count(path) > 0) return path;
  throw Engine::ArgumentError("Nobody can ask the sample server for " + path);
}

void SampleServer::Spoil(const std::string& path, Mishap mishap, int32_t times) {
  std::lock_guard lock(_lock);
  _troubles.push_back({Known(path), mishap, times, Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION});
}
void SampleServer::Refuse(const std::string& path, Client::TECustomErrorType type, int32_t times) {
  std::lock_guard lock(_lock);
  _troubles.push_back({Known(path), Mishap::Refused, times, type});
}
void SampleServer::HoldBack(const std::string& path, int32_t milliseconds) {
  std::lock_guard lock(_lock);
  _delays[Known(path)] = milliseconds;
}
void SampleServer::Heal() {
  std::lock_guard lock(_lock);
  _troubles.clear();
  _delays.clear();
}

void SampleServer::Alter(std::function<void(Client::TBase&)> change) {
  std::lock_guard lock(_lock);
  _change = std::move(change);
}

std::chrono::milliseconds SampleServer::DelayOf(const std::string& path) const {
  std::lock_guard lock(_lock);
  const auto delay =
      std::ranges::find_if(_delays, [&](const auto& one) { return LoopbackServer::IsBelow(path, one.first); });
  return std::chrono::milliseconds(delay == _delays.end() ? 0 : delay->second);
}

std::optional<SampleServer::Trouble> SampleServer::TakeTrouble(const std::string& path) {
  auto trouble = std::ranges::find_if(
      _troubles, [&](const Trouble& one) { return one.Left > 0 && LoopbackServer::IsBelow(path, one.Path); });
  if (trouble == _troubles.end()) return {};
  --trouble->Left;
  return *trouble;
}

// ---- The server's data

// Returns the address of the game's server with its content, then that of the realtime service.
std::string SampleServer::Address() const { return _web.Address() + " " + Channel.Address(); }

void SampleServer::Reach(const std::string& address) {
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

int32_t SampleServer::Count(const std::string& path) const { return _web.Count(Known(path)); }
std::vector<std::string> SampleServer::Asked() const {
  std::vector<std::string> paths;
  for (const auto& request : _web.Requests()) paths.push_back(PathOf(request));
  return paths;
}

}  // namespace Quib::Samples
