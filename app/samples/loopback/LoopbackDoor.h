#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <string>

#include "app/samples/loopback/LoopbackPlace.h"

// Opens the socket on which a server accepts connections.
boost::asio::ip::tcp::acceptor OpenDoor(boost::asio::io_context& context, const LoopbackPlace& place);
// "127.0.0.1:40123". If other machines may connect, this is the address under which they reach this one.
std::string AddressOf(const boost::asio::ip::tcp::acceptor& door);
