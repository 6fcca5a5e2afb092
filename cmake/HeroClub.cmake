# How everything in this tree is compiled, and the three functions that folders use:
#
#   hc_library(name DEPENDS lib…)     all .cpp files below the calling folder, as a static library; ELEMENTS after the
#                                     name says that it describes elements of view files, so that all of it is linked
#   hc_program(name SOURCES … DEPENDS lib…)   a program, placed in bin/
#   hc_tests(name DEPENDS lib…)       all *_test.cpp files below the calling folder, as one test program
#
# New files are picked up by themselves; a folder's CMakeLists.txt changes only when its layers do.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_POSITION_INDEPENDENT_CODE OFF)
if(NOT CMAKE_RUNTIME_OUTPUT_DIRECTORY)
  set(CMAKE_RUNTIME_OUTPUT_DIRECTORY "${CMAKE_BINARY_DIR}/bin")
endif()

find_program(HC_CCACHE ccache)
if(HC_CCACHE AND NOT CMAKE_CXX_COMPILER_LAUNCHER)
  # Paths relative to the tree let every checkout share one cache.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${HC_CCACHE})
endif()
find_program(HC_MOLD mold)
if(HC_MOLD)
  add_link_options(-fuse-ld=mold)
endif()

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

add_library(hc_options INTERFACE)
target_include_directories(hc_options INTERFACE "${CMAKE_SOURCE_DIR}/src")
target_compile_options(hc_options INTERFACE
  -Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual -Wimplicit-fallthrough -Werror
  # Game-time figures are single precision and the same on every machine.
  -ffp-contract=off)
target_link_libraries(hc_options INTERFACE Threads::Threads)
if(HC_SANITIZE)
  target_compile_options(hc_options INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
  target_link_options(hc_options INTERFACE -fsanitize=address,undefined)
endif()

function(hc_library name)
  cmake_parse_arguments(ARG "ELEMENTS" "" "DEPENDS;EXCLUDE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${CMAKE_CURRENT_SOURCE_DIR}/*.cpp")
  foreach(folder ${ARG_EXCLUDE})
    list(FILTER sources EXCLUDE REGEX "^${CMAKE_CURRENT_SOURCE_DIR}/${folder}/")
  endforeach()
  if(sources)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC hc_options ${ARG_DEPENDS})
    if(ARG_ELEMENTS)
      set_property(GLOBAL APPEND PROPERTY HC_ELEMENT_LIBRARIES ${name})
    endif()
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE hc_options ${ARG_DEPENDS})
  endif()
endfunction()

# Elements are only named in view files, where the linker doesn't look: their libraries are linked whole.
function(hc_link_elements name)
  get_property(libraries GLOBAL PROPERTY HC_ELEMENT_LIBRARIES)
  if(libraries)
    list(JOIN libraries "," libraries)
    set_property(TARGET ${name} PROPERTY LINK_LIBRARY_OVERRIDE "WHOLE_ARCHIVE,${libraries}")
  endif()
endfunction()

function(hc_program name)
  cmake_parse_arguments(ARG "" "" "SOURCES;DEPENDS" ${ARGN})
  add_executable(${name} ${ARG_SOURCES})
  target_link_libraries(${name} PRIVATE hc_options ${ARG_DEPENDS})
  hc_link_elements(${name})
endfunction()

include(GoogleTest)
find_package(GTest REQUIRED)

function(hc_tests name)
  cmake_parse_arguments(ARG "" "" "DEPENDS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${CMAKE_CURRENT_SOURCE_DIR}/*_test.cpp")
  if(NOT sources)
    return()
  endif()
  add_executable(${name} ${sources})
  target_include_directories(${name} PRIVATE "${CMAKE_SOURCE_DIR}/tests")
  target_link_libraries(${name} PRIVATE hc_options ${ARG_DEPENDS} GTest::gmock GTest::gtest_main)
  hc_link_elements(${name})
  # Tests run in the tree's top folder and name files from there: without absolute paths, every checkout shares the
  # compiler's cache.
  file(RELATIVE_PATH bin_folder "${CMAKE_SOURCE_DIR}" "${CMAKE_RUNTIME_OUTPUT_DIRECTORY}")
  target_compile_definitions(${name} PRIVATE HC_SOURCE_DIR="." HC_BIN_DIR="${bin_folder}")
  # What tests store needs no disk, and syncing to one would be most of their time.
  if(EXISTS /dev/shm)
    set(environment ENVIRONMENT TMPDIR=/dev/shm)
  endif()
  gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
    WORKING_DIRECTORY "${CMAKE_SOURCE_DIR}"
    PROPERTIES TIMEOUT 300 ${environment})
endfunction()
