#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <string>

#include "app/samples/loopback/LoopbackPlace.h"

// What a server accepts its callers by.
boost::asio::ip::tcp::acceptor OpenDoor(boost::asio::io_context& context, const LoopbackPlace& place);
// "127.0.0.1:40123". Where other machines may call, it is the address by which they know this one.
std::string AddressOf(const boost::asio::ip::tcp::acceptor& door);
