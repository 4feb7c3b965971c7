#include "app/samples/loopback/LoopbackDoor.h"

#include <sstream>
#include <stdexcept>

using boost::asio::ip::tcp;

tcp::acceptor OpenDoor(boost::asio::io_context& context, const LoopbackPlace& place) {
  try {
    const auto found = tcp::resolver(context).resolve(place.Host, std::to_string(place.Port), tcp::resolver::passive);
    return {context, found.begin()->endpoint()};
  } catch (const boost::system::system_error& error) {
    const bool isTaken = error.code() == boost::asio::error::address_in_use;
    throw std::runtime_error(isTaken ? "Port " + std::to_string(place.Port) + " of " + place.Host + " is taken."
                                     : "No server can run at " + place.Host + ":" + std::to_string(place.Port) + ": " +
                                           error.code().message() + ".");
  }
}

std::string AddressOf(const tcp::acceptor& door) {
  std::ostringstream address;
  address << door.local_endpoint();
  return address.str();
}
