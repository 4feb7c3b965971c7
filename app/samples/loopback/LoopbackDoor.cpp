#include "app/samples/loopback/LoopbackDoor.h"

#include <boost/asio/ip/udp.hpp>
#include <sstream>
#include <stdexcept>

namespace asio = boost::asio;
using asio::ip::tcp;

tcp::acceptor OpenDoor(asio::io_context& context, const LoopbackPlace& place) {
  try {
    const auto found = tcp::resolver(context).resolve(place.Host, std::to_string(place.Port), tcp::resolver::passive);
    return {context, found.begin()->endpoint()};
  } catch (const boost::system::system_error& error) {
    const bool isTaken = error.code() == asio::error::address_in_use;
    throw std::runtime_error(isTaken
                                 ? "Port " + std::to_string(place.Port) + " of " + place.Host + " is already in use."
                                 : "Can't start a server at " + place.Host + ":" + std::to_string(place.Port) + ": " +
                                       error.code().message() + ".");
  }
}

// Returns the address under which other machines reach this one. Sends nothing: the system only reports which interface
// it would use.
static asio::ip::address OwnAddress() {
  asio::io_context context;
  asio::ip::udp::socket way(context, asio::ip::udp::v4());
  boost::system::error_code isAlone;
  way.connect({asio::ip::make_address("192.0.2.1"), 9}, isAlone);
  return isAlone ? asio::ip::address_v4::loopback() : way.local_endpoint().address();
}

std::string AddressOf(const tcp::acceptor& door) {
  tcp::endpoint place = door.local_endpoint();
  if (place.address().is_unspecified()) place.address(OwnAddress());  // nobody can open http://0.0.0.0
  std::ostringstream address;
  address << place;
  return address.str();
}
