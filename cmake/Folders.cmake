# Each code folder is an object library, so that the linker doesn't drop files that register themselves.
#   add_folder(path [ON folder…] [LIBRARIES library…] [SOURCES generated…] [SHARED] [MODULE name])
# Linking the library of a folder (`lib_engine_ui` for engine/ui) includes its objects and those of all folders below.
# SHARED: for a large folder. Its many test programs share one shared library with all of it (`shared_source`).
# MODULE: the folder's code is in a library that programs load at run time; only its tests link the folders it uses.
# Code in folders named Unused/ is linked only by tests: `unused_engine_ui` has its objects and those of all folders
# below.

set(THREADS_PREFER_PTHREAD_FLAG ON)
find_package(Threads REQUIRED)
add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-deprecated-declarations -Wno-potentially-evaluated-expression -ffp-contract=off -fPIC -fno-semantic-interposition)
include_directories(${CMAKE_SOURCE_DIR})

# The headers that nearly every file uses are compiled once: the standard library and the engine's core, for tests also
# GoogleTest. Test code isn't optimized, since it runs briefly and is compiled often; the tested code is.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/precompiled.cpp CONTENT "")  # keeps its date if unchanged
function(add_precompiled name)
  add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
  target_compile_options(${name} PRIVATE -Xclang -fno-pch-timestamp -fpch-instantiate-templates)
  target_precompile_headers(${name} PRIVATE cmake/Precompiled.h ${ARGN})
endfunction()
add_precompiled(precompiled)
add_precompiled(precompiled_tests <gtest/gtest.h>)
target_compile_options(precompiled_tests PRIVATE -O0)
target_compile_definitions(precompiled_tests PRIVATE GTEST_HAS_PTHREAD=1)
# The game's own code mostly waits for servers and input, while the code below it draws frames and calculates battles.
# So the game's code is optimized less, which makes compiling it an eighth faster. With UNOPTIMIZED, set by a preset, it
# isn't optimized at all.
set(waiting "^(app|client|protocol|sdk|source$)")
if(UNOPTIMIZED)
  add_precompiled(precompiled_unoptimized)
  target_compile_options(precompiled_unoptimized PRIVATE -O0)
endif()

# These files use very large templates: optimizing them would take half a minute without any benefit.
set_source_files_properties(engine/net/WebSocketConnection.cpp engine/net/Unused/HttpListener.cpp
  app/samples/loopback/LoopbackServer.cpp app/samples/loopback/LoopbackSocket.cpp
  PROPERTIES COMPILE_OPTIONS "-O0;-g0" SKIP_PRECOMPILE_HEADERS ON)
# In a common batch, `using namespace Engine` in another file would make these templates use our operators.
set_source_files_properties(tests/engine/net/TrustTest.cpp PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)

# Files are compiled in batches. An edited file leaves its batch; this file lists the batches for each build.
set(batches ${CMAKE_BINARY_DIR}/batches.cmake)
set(make_batches python3 ${CMAKE_SOURCE_DIR}/cmake/batches.py ${batches})
execute_process(COMMAND ${make_batches} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMAND_ERROR_IS_FATAL ANY)
include(${batches})
add_custom_command(OUTPUT ${batches} COMMAND ${make_batches} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
  DEPENDS cmake/batches.py DEPFILE ${batches}.d VERBATIM)
add_custom_target(batches DEPENDS ${batches})
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${batches})
# Editors and clang-tidy need a separate entry for each file.
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/compile_commands.split
  COMMAND python3 ${CMAKE_SOURCE_DIR}/cmake/compile_commands.py compile_commands.json
  COMMAND ${CMAKE_COMMAND} -E touch compile_commands.split
  DEPENDS ${CMAKE_BINARY_DIR}/compile_commands.json cmake/compile_commands.py VERBATIM)
add_custom_target(compile_commands ALL DEPENDS ${CMAKE_BINARY_DIR}/compile_commands.split)

function(folder_name path result)
  string(REGEX REPLACE "^source/" "" name ${path})
  string(REPLACE "/" "_" name ${name})
  string(TOLOWER ${name} name)
  set(${result} ${name} PARENT_SCOPE)
endfunction()

# Sets the options for all our code: batches, the precompiled header, and the same optimization as the header.
function(use_precompiled target header)
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  target_compile_options(${target} PRIVATE -Xclang -fno-pch-timestamp $<$<NOT:$<STREQUAL:${header},precompiled>>:-O0>)
  target_precompile_headers(${target} REUSE_FROM ${header})
endfunction()

function(add_objects name libraries path)
  add_library(${name} OBJECT ${ARGN})
  target_link_libraries(${name} PRIVATE ${libraries})
  if(NOT path MATCHES "${waiting}")
    use_precompiled(${name} precompiled)
  elseif(UNOPTIMIZED)
    use_precompiled(${name} precompiled_unoptimized)
    # These checks for undefined behaviour take most of the time, and most of the errors that they find crash anyway.
    target_compile_options(${name} PRIVATE -fno-sanitize=null,alignment,object-size,vptr)
  else()
    use_precompiled(${name} precompiled)
    target_compile_options(${name} PRIVATE -O1)
  endif()
endfunction()

function(add_folder path)
  cmake_parse_arguments(arg "SHARED" "MODULE" "ON;LIBRARIES;SOURCES" ${ARGN})
  folder_name(${path} name)
  file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${path}/*.cpp)
  get_property(known GLOBAL PROPERTY folders)  # subfolders with their own library are added first
  foreach(other ${known})
    list(FILTER sources EXCLUDE REGEX "^${other}/")
  endforeach()
  set_property(GLOBAL APPEND PROPERTY folders ${path})
  set(unused ${sources})
  list(FILTER unused INCLUDE REGEX "/Unused/")
  list(FILTER sources EXCLUDE REGEX "/Unused/")

  add_library(external_${name} INTERFACE)  # the installed libraries, without our own objects
  target_link_libraries(external_${name} INTERFACE ${arg_LIBRARIES} Threads::Threads)
  add_library(lib_${name} INTERFACE)
  target_link_libraries(lib_${name} INTERFACE external_${name})
  add_library(unused_${name} INTERFACE)
  if(unused)
    add_objects(objects_unused_${name} "${arg_LIBRARIES}" ${path} ${unused})
    target_sources(unused_${name} INTERFACE $<TARGET_OBJECTS:objects_unused_${name}>)
  endif()
  if(sources OR arg_SOURCES)
    add_objects(objects_${name} "${arg_LIBRARIES}" ${path} ${sources} ${arg_SOURCES})
    if(arg_MODULE)
      add_library(${arg_MODULE} MODULE $<TARGET_OBJECTS:objects_${name}>)
      target_link_libraries(${arg_MODULE} PRIVATE external_${name})
      add_dependencies(lib_${name} ${arg_MODULE})
      set_property(GLOBAL APPEND PROPERTY modules ${path})
    else()
      target_sources(lib_${name} INTERFACE $<TARGET_OBJECTS:objects_${name}>)
    endif()
  endif()
  foreach(below ${arg_ON})
    folder_name(${below} below)
    target_link_libraries(lib_${name} INTERFACE lib_${below})
    target_link_libraries(external_${name} INTERFACE external_${below})
    target_link_libraries(unused_${name} INTERFACE unused_${below})
  endforeach()
  if(arg_SHARED)
    add_library(shared_${name} SHARED EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/precompiled.cpp)
    use_precompiled(shared_${name} precompiled)
    target_link_libraries(shared_${name} PUBLIC external_${name} PRIVATE lib_${name} unused_${name})
    target_link_options(shared_${name} PRIVATE -Wl,-Bsymbolic-functions)  # fewer names to look up at each start
  endif()
endfunction()

# The folders that programs link.
function(linked_folders result)
  get_property(folders GLOBAL PROPERTY folders)
  get_property(modules GLOBAL PROPERTY modules)
  list(REMOVE_ITEM folders ${modules})
  set(${result} ${folders} PARENT_SCOPE)
endfunction()

# Adds a program that consists of one file: app/battle becomes `battle`, unless it has a NAME. It links the given
# folders with everything that they use.
function(add_program path)
  cmake_parse_arguments(arg "" "NAME" "ON" ${ARGN})
  get_filename_component(name ${path} NAME)
  if(arg_NAME)
    set(name ${arg_NAME})
  endif()
  set_property(GLOBAL APPEND PROPERTY programs ${path})
  add_executable(${name} ${path}.cpp)
  use_precompiled(${name} precompiled)
  foreach(folder ${arg_ON})
    folder_name(${folder} library)
    target_link_libraries(${name} PRIVATE lib_${library})
  endforeach()
endfunction()

# Adds a program for each file of the folder, linked with all libraries, unless `add_program` has already added it.
function(add_programs path)
  linked_folders(folders)
  get_property(known GLOBAL PROPERTY programs)
  file(GLOB sources CONFIGURE_DEPENDS ${path}/*.cpp)
  foreach(source ${sources})
    get_filename_component(name ${source} NAME_WE)
    if(NOT ${path}/${name} IN_LIST known)
      add_program(${path}/${name} ON ${folders})
    endif()
  endforeach()
endfunction()

# Adds a test program for each folder below `path`, linked with the library of the folder that it mirrors, or the
# nearest one above. tests/engine/net/*.cpp become the program engine_net, and its tests are named
# engine_net.Suite.Case.
# The library of engine/ui has no `Application`, so tests that need one are in tests/engine itself.
# `support` is shared by all tests; `benchmarks` is one program that links everything.
function(add_tests path)
  include(GoogleTest)
  get_property(folders GLOBAL PROPERTY folders)
  file(GLOB sources CONFIGURE_DEPENDS ${path}/support/*.cpp)
  add_library(support STATIC ${sources} ${CMAKE_BINARY_DIR}/precompiled.cpp)
  use_precompiled(support precompiled_tests)
  set_target_properties(support PROPERTIES UNITY_BUILD OFF)  # so that a program links only the files that it uses
  target_link_libraries(support PUBLIC GTest::gtest_main PRIVATE lib_app_samples_loopback)

  file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR}/${path} CONFIGURE_DEPENDS ${path}/*.cpp)
  set(programs)
  foreach(source ${sources})
    get_filename_component(folder ${source} DIRECTORY)
    list(APPEND programs ${folder})
  endforeach()
  list(REMOVE_DUPLICATES programs)
  list(REMOVE_ITEM programs support benchmarks)
  foreach(folder ${programs})
    file(GLOB sources CONFIGURE_DEPENDS ${path}/${folder}/*.cpp)
    folder_name(${folder} program)
    set(mirrored ${folder})
    while(NOT mirrored IN_LIST folders AND mirrored MATCHES "/")
      string(REGEX REPLACE "/[^/]*$" "" mirrored ${mirrored})
    endwhile()
    folder_name(${mirrored} library)
    add_executable(${program} ${sources})
    use_precompiled(${program} precompiled_tests)
    if(TARGET shared_${library})
      target_link_libraries(${program} PRIVATE stdc++ shared_${library} support)
      set_target_properties(${program} PROPERTIES LINK_DEPENDS_NO_SHARED ON)
    else()
      target_link_libraries(${program} PRIVATE stdc++ lib_${library} unused_${library} support)
    endif()
    gtest_discover_tests(${program} TEST_PREFIX ${program}. WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_TIMEOUT 60)
  endforeach()

  file(GLOB sources CONFIGURE_DEPENDS ${path}/benchmarks/*.cpp)
  if(sources)
    add_executable(benchmarks ${sources})
    use_precompiled(benchmarks precompiled)
    linked_folders(folders)
    foreach(folder ${folders})
      folder_name(${folder} library)
      target_link_libraries(benchmarks PRIVATE lib_${library})
    endforeach()
    target_link_libraries(benchmarks PRIVATE benchmark::benchmark_main)
  endif()
endfunction()
