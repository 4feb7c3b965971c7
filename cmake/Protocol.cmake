# The records and endpoints of protocol/ in the client's C++: `lib_protocol`, headers below "protocol/". For tests alone
# `standard_protocol`, which the standard Thrift compiler makes of the same files, headers below "standard/".

set(generated ${CMAKE_BINARY_DIR}/generated)
file(GLOB_RECURSE schemas RELATIVE ${CMAKE_SOURCE_DIR}/protocol CONFIGURE_DEPENDS protocol/*.thrift)
file(GLOB generator CONFIGURE_DEPENDS protocol/generator/*.py)
# From here on; the folders above know nothing of the protocol.
set_property(DIRECTORY APPEND PROPERTY INCLUDE_DIRECTORIES ${generated})

set(headers ${generated}/protocol/operations.h)
set(sources ${generated}/protocol/operations.cpp)
set(standard_sources ${generated}/standard/registry.cpp)
set(schema_paths)
foreach(schema ${schemas})
  string(REPLACE ".thrift" "" name ${schema})
  list(APPEND schema_paths ${CMAKE_SOURCE_DIR}/protocol/${schema})
  list(APPEND headers ${generated}/protocol/${name}.h)
  list(APPEND sources ${generated}/protocol/${name}.cpp)
  if(name MATCHES "/")  # endpoints: long ones, which nobody else includes
    set_source_files_properties(${generated}/protocol/${name}.cpp PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)
  else()
    list(APPEND standard_sources ${generated}/standard/${name}_types.cpp)
  endif()
endforeach()

add_custom_command(OUTPUT ${headers} ${sources}
  COMMAND python3 ${CMAKE_SOURCE_DIR}/protocol/generator ${generated}/protocol
  DEPENDS ${schema_paths} ${generator}
  COMMENT "Records and endpoints of the protocol" VERBATIM)
add_custom_target(protocol_code DEPENDS ${headers} ${sources})
add_folder(protocol ON engine/core SOURCES ${sources})
target_compile_options(objects_protocol PRIVATE -Wno-invalid-offsetof)
set_target_properties(objects_protocol PROPERTIES UNITY_BUILD_MODE BATCH UNITY_BUILD_BATCH_SIZE 12)

add_custom_command(OUTPUT ${standard_sources}
  COMMAND python3 ${CMAKE_SOURCE_DIR}/tests/client/standard_code.py ${CMAKE_SOURCE_DIR}/protocol ${generated}/standard
  DEPENDS ${schema_paths} ${generator} tests/client/standard_code.py
  COMMENT "The standard compiler's code for the protocol" VERBATIM)
add_library(standard_protocol STATIC EXCLUDE_FROM_ALL ${standard_sources})
target_include_directories(standard_protocol PRIVATE ${generated}/standard)
target_compile_options(standard_protocol PRIVATE -w -g0 -fno-sanitize=undefined)  # it reads enumerations unchecked
target_link_libraries(standard_protocol PUBLIC thrift)
set_target_properties(standard_protocol PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 24)
set_source_files_properties(${generated}/standard/registry.cpp PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)
add_dependencies(standard_protocol protocol_code)

# At the end of the root's file, when all folders and test programs are known: whoever may include the generated headers
# waits for them.
function(connect_protocol)
  get_property(folders GLOBAL PROPERTY folders)
  foreach(folder ${folders})
    folder_name(${folder} name)
    if(folder MATCHES "^(client|source|sdk|app)" AND NOT folder MATCHES "^source/Battle")
      foreach(objects objects_${name} objects_unused_${name})
        if(TARGET ${objects})
          add_dependencies(${objects} protocol_code)
        endif()
      endforeach()
    endif()
  endforeach()
  add_dependencies(lib_protocol protocol_code)
  foreach(program client benchmarks)
    if(TARGET ${program})
      target_link_libraries(${program} PRIVATE standard_protocol)
      target_include_directories(${program} PRIVATE ${generated}/standard)
    endif()
  endforeach()
endfunction()
cmake_language(DEFER CALL connect_protocol)
