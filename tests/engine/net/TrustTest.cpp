// Checks that an encrypted WebSocket accepts only servers whose certificate this machine trusts.
#include <openssl/pem.h>
#include <openssl/x509.h>
#include <stdlib.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "tests/engine/net/NetTest.h"
#include "tests/support/TestFolder.h"

using namespace Engine;
namespace asio = boost::asio;
namespace beast = boost::beast;

namespace {

template <class T, auto End>
using Owner = std::unique_ptr<T, decltype([](T* owned) { End(owned); })>;

// A key and a certificate for a host, signed with that key.
struct Identity {
  explicit Identity(const char* host) : Key(EVP_EC_gen("P-256")), Certificate(X509_new()) {
    X509* certificate = Certificate.get();
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>(host), -1, -1, 0);
    X509_set_issuer_name(certificate, name);
    X509_set_pubkey(certificate, Key.get());
    X509_sign(certificate, Key.get(), EVP_sha256());
  }
  std::string Text() const {
    const Owner<BIO, BIO_free> text(BIO_new(BIO_s_mem()));
    PEM_write_bio_X509(text.get(), Certificate.get());
    const char* start = nullptr;
    const long size = BIO_get_mem_data(text.get(), &start);
    return {start, size_t(size)};
  }
  Owner<EVP_PKEY, EVP_PKEY_free> Key;
  Owner<X509, X509_free> Certificate;
};

// Sends "hello" to one client.
class SafeServer {
 public:
  explicit SafeServer(const Identity& identity) {
    SSL_CTX_use_certificate(_security.native_handle(), identity.Certificate.get());
    SSL_CTX_use_PrivateKey(_security.native_handle(), identity.Key.get());
    _thread = std::thread([this] { Serve(); });
  }
  ~SafeServer() { _thread.join(); }
  std::string Address() const { return "wss://localhost:" + std::to_string(_door.local_endpoint().port()); }

 private:
  void Serve() {
    try {
      beast::websocket::stream<asio::ssl::stream<asio::ip::tcp::socket>> line(_door.accept(), _security);
      line.next_layer().handshake(asio::ssl::stream_base::server);
      line.accept();
      line.write(asio::buffer("hello", 5));
      beast::flat_buffer rest;
      line.read(rest);
    } catch (const boost::system::system_error&) {}  // the client has disconnected
  }
  asio::io_context _context;
  asio::ssl::context _security{asio::ssl::context::tls_server};
  asio::ip::tcp::acceptor _door{_context, {asio::ip::address_v4::loopback(), 0}};
  std::thread _thread;
};

struct TrustTest : NetTest {
  static std::string Talk(const Identity& identity) {
    const SafeServer server(identity);
    WebRequest::Route("wss://push", server.Address());
    std::string seen;
    WebSocket socket;
    socket.Received.Add([&](const std::string& text) { seen = text; });
    socket.Failed.Add([&](const std::string& reason) { seen = reason; });
    socket.Connect("wss://push");
    EXPECT_TRUE(Until([&] { return !seen.empty(); }));
    return seen;
  }
};

TEST_F(TrustTest, OnlyServersWithATrustedCertificateAreContacted) {
  const Identity known("localhost"), unknown("localhost"), another("other.test");
  const TestFolder folder;
  const std::string trusted = folder.Write("trusted", known.Text() + another.Text());
  setenv("SSL_CERT_FILE", trusted.c_str(), 1);  // read when the process opens its first encrypted connection
  EXPECT_EQ(Talk(known), "hello");
  for (const Identity* wrong : {&unknown, &another}) {
    EXPECT_NE(Talk(*wrong).find("certificate verify failed"), std::string::npos);
  }
}

}  // namespace
