#include "engine/net/Unused/HttpListener.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/core/Error.h"

using namespace Engine;

static int Call(int32_t port, const std::string& text) {
  int caller = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_port = htons(uint16_t(port));
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  EXPECT_EQ(connect(caller, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
  EXPECT_EQ(write(caller, text.data(), text.size()), ssize_t(text.size()));
  return caller;
}

static std::string Page(int caller) {
  std::string page(1000, 0);
  size_t length = 0;
  while (ssize_t count = read(caller, page.data() + length, page.size() - length)) {
    if (count < 0) break;
    length += size_t(count);
  }
  page.resize(length);
  return page;
}

TEST(HttpListener, ASilentCallerDoesNotBlockOthers) {
  HttpListener listener(0);
  EXPECT_THROW(HttpListener{listener.Port()}, Error);
  EXPECT_FALSE(listener.Next(0.01));
  int silent = Call(listener.Port(), "");
  int broken = Call(listener.Port(), "no request\r\n\r\n");
  int caller =
      Call(listener.Port(), "POST /token?a=1&b=2 HTTP/1.1\r\nHost: localhost\r\nContent-Length: 4\r\n\r\nbody");
  auto call = listener.Next(5);
  ASSERT_TRUE(call);
  EXPECT_EQ(call->Path + "|" + call->Query + "|" + call->Body, "/token|a=1&b=2|body");
  call->Answer({"<b>done</b>"});
  std::string page = Page(caller);
  EXPECT_TRUE(page.starts_with("HTTP/1.1 200 OK\r\n") && page.ends_with("\r\n\r\n<b>done</b>")) << page;
  for (int socket : {silent, broken, caller}) close(socket);
}

TEST(HttpListener, ACallerCanBeRedirected) {
  HttpListener listener(0);
  int caller = Call(listener.Port(), "GET /old HTTP/1.1\r\n\r\n");
  auto call = listener.Next(5);
  ASSERT_TRUE(call);
  call->Answer({"", 302, {{"Location", "https://example.com/new"}}});
  std::string page = Page(caller);
  EXPECT_TRUE(page.starts_with("HTTP/1.1 302 Found\r\n")) << page;
  EXPECT_NE(page.find("Location: https://example.com/new\r\n"), std::string::npos) << page;
  close(caller);
}

TEST(HttpListener, ACallMayOutliveItsListener) {
  std::optional<HttpCall> call;
  int caller = 0;
  {
    HttpListener listener(0);
    caller = Call(listener.Port(), "GET / HTTP/1.1\r\n\r\n");
    call = listener.Next(5);
  }
  ASSERT_TRUE(call);
  call->Answer({"late"});
  char first = 0;
  EXPECT_EQ(read(caller, &first, 1), 1);
  close(caller);
}
