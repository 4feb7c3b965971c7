#pragma once

#include "app/samples/server/World.h"
#include "protocol/error_codes.h"

namespace Quib::Client {
struct TResponseWrapper;  // protocol/envelope.h
}

namespace Quib::Samples {

class RealtimeService;

// A call that the server is answering, with the data that its handler needs.
class ServerCall {
 public:
  Samples::World& World;
  RealtimeService& Channel;
  const int64_t Time;               // the server's, Unix milliseconds
  const std::string Target;         // everything after the host: "/model/listModels?version=3"
  std::string ContentHost = "cdn";  // where the client finds content and pictures: "https://cdn/pictures/…"
  // Identifies the call. A client that repeats a call because the response was lost sends the same text.
  std::string RetryKey() const { return Target + _body; }

  int64_t Today() const { return Time / _day; }                  // days since 1970
  int64_t NextMidnight() const { return (Today() + 1) * _day; }  // Unix milliseconds
  // Returns whether the given day is over, and sets it to today.
  bool IsNewDay(int64_t& day) const { return std::exchange(day, Today()) != Today(); }

  bool IsLoggedIn() const { return !_playerId.empty(); }
  ServerPlayer& Player() const;       // the calling player; refuses with 401 if nobody is logged in with that token
  Client::TResponseWrapper& Changes;  // the items that the call has changed, which are sent along with the response
  [[noreturn]] static void Refuse(Client::TECustomErrorType type, const std::string& info = "");

 private:
  friend class Endpoint;
  friend class SampleServer;
  using Record = std::unique_ptr<Client::TBase>;
  template <class P>
  P Argument();
  Client::TBase& Read(Record record);

  static constexpr int64_t _day = 24 * 60 * 60 * 1000;
  std::string _body;
  std::string _playerId;
  Record _request, _response;
  std::string _text;

  ServerCall(Samples::World& world, RealtimeService& channel, int64_t time, std::string target,
             Client::TResponseWrapper& changes)
      : World(world), Channel(channel), Time(time), Target(std::move(target)), Changes(changes) {}
};

// The server's handler for a path. Each feature registers its own in its file:
//   static void Login(const TLoginV2Request& request, TLoginV2Response& response, ServerCall& call) { … }
//   static const Endpoint _login("/authentication/v2/login", &Login, Endpoint::Anybody);
// The function declares only those of the three parameters that it needs. With a text in place of a record, that text
// is the whole body.
class Endpoint {
 public:
  enum Access { Players, Anybody };  // Players: requires a valid access token

  template <class... P>
  Endpoint(const char* path, void (*function)(P...), Access access = Players)
      : Endpoint(path, access, reinterpret_cast<Function>(function), [](const Endpoint& endpoint, ServerCall& call) {
          reinterpret_cast<void (*)(P...)>(endpoint._function)(call.Argument<P>()...);
        }) {}
  // A handler that always returns the same record, read from Assets/Samples/game/FILE.json:
  //   static const Endpoint _titles("/title/listGameTitles", TListGameTitleResponse::Own, "titles");
  Endpoint(const char* path, const Client::RecordTable& record, const char* file, Access access = Players);

 private:
  friend class SampleServer;
  using Function = void (*)();
  using Caller = void (*)(const Endpoint& endpoint, ServerCall& call);
  Endpoint(const char* path, Access access, Function function, Caller call);
  static std::map<std::string, const Endpoint*>& All();

  Access _access;
  Function _function = nullptr;
  Caller _call;
  const Client::RecordTable* _record = nullptr;
  const char* _file = nullptr;
};

template <class P>
P ServerCall::Argument() {
  using T = std::remove_cvref_t<P>;
  constexpr bool isRequest = std::is_const_v<std::remove_reference_t<P>>;
  if constexpr (std::same_as<T, ServerCall>) {
    return *this;
  } else if constexpr (std::same_as<T, std::string>) {
    return isRequest ? _body : _text;
  } else if constexpr (isRequest) {
    return static_cast<T&>(Read(std::make_unique<T>()));
  } else {
    _response = std::make_unique<T>();
    return static_cast<T&>(*_response);
  }
}

}  // namespace Quib::Samples
