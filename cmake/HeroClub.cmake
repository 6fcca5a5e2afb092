# How everything in this tree is compiled, and the functions that folders use:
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
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
      CCACHE_SLOPPINESS=pch_defines,time_macros ${HC_CCACHE})
endif()
find_program(HC_MOLD mold)
if(HC_MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# The way from one folder to another. Programs find their files by it, so that a finished game can be moved.
function(hc_way variable from to)
  file(MAKE_DIRECTORY "${from}")
  file(REAL_PATH "${from}" from)
  file(REAL_PATH "${to}" to)
  file(RELATIVE_PATH way "${from}" "${to}")
  set(${variable} "${way}" PARENT_SCOPE)
endfunction()

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

add_library(hc_options INTERFACE)
target_include_directories(hc_options INTERFACE "${CMAKE_SOURCE_DIR}/src")
target_compile_options(hc_options INTERFACE
  -Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual -Wimplicit-fallthrough -Werror
  # Game-time figures are single precision and the same on every machine.
  -ffp-contract=off
  # Messages and debuggers name files from the tree's top folder, whichever checkout filled the compiler's cache.
  "-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=")
target_link_libraries(hc_options INTERFACE Threads::Threads)
if(HC_SANITIZE)
  target_compile_options(hc_options INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
  # Their checks make the compiler see unset values in the standard library; the other builds still look for ours.
  target_compile_options(hc_options INTERFACE -Wno-maybe-uninitialized)
  # Their tables are full of addresses. At a fixed place these need no entry each, which would make every program a
  # third larger, and all of them together fill a disk.
  target_link_options(hc_options INTERFACE -fsanitize=address,undefined -no-pie)
  add_library(hc_sanitizer_options OBJECT "${CMAKE_CURRENT_LIST_DIR}/sanitizer_options.cpp")
  target_link_libraries(hc_options INTERFACE $<TARGET_OBJECTS:hc_sanitizer_options>)
endif()

# Most of a small file's time goes into the headers that its neighbours include too, so sources are compiled in batches.
# Adds the sources to a target, as batches. A batch holds files of one folder only: a new file leaves the other folders
# alone, and a file's private names must differ only from its neighbours'. (CMake's own batches name files by absolute
# paths, which would keep checkouts from sharing the compiler's cache.)
function(hc_batches name)
  set(batches)
  foreach(source ${ARGN})
    file(RELATIVE_PATH path "${CMAKE_SOURCE_DIR}" "${source}")
    string(REGEX REPLACE "^(src|tests|tools)/" "" path "${path}")
    get_filename_component(group "${path}" DIRECTORY)
    string(MAKE_C_IDENTIFIER "${group}" group)
    if(NOT DEFINED count_${group})
      set(count_${group} 0)
    endif()
    math(EXPR number "${count_${group}} / 8")
    math(EXPR count_${group} "${count_${group}} + 1")
    list(APPEND batches ${group}_${number})
    string(APPEND text_${group}_${number} "#include \"${path}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES batches)
  set(files)
  foreach(batch ${batches})
    set(file "${CMAKE_CURRENT_BINARY_DIR}/batches/${batch}.cpp")
    file(CONFIGURE OUTPUT "${file}" CONTENT "${text_${batch}}" @ONLY)
    list(APPEND files "${file}")
  endforeach()
  # The compiler takes every included file for a header, whose types others could see.
  set_source_files_properties(${files} PROPERTIES COMPILE_OPTIONS -Wno-subobject-linkage)
  target_sources(${name} PRIVATE ${files})
  hc_each_source(${name} ${ARGN})
endfunction()

# In a batch, a source can use what only its neighbours include or define. The target each_source checks the syntax of
# each by itself, and editors find in compile_commands.json how it is compiled.
add_custom_target(each_source)
function(hc_each_source name)
  add_library(${name}_each OBJECT EXCLUDE_FROM_ALL ${ARGN})
  target_link_libraries(${name}_each PRIVATE $<TARGET_PROPERTY:${name},LINK_LIBRARIES>)
  target_include_directories(${name}_each PRIVATE $<TARGET_PROPERTY:${name},INCLUDE_DIRECTORIES>)
  target_compile_definitions(${name}_each PRIVATE $<TARGET_PROPERTY:${name},COMPILE_DEFINITIONS>)
  target_compile_options(${name}_each PRIVATE -fsyntax-only)
  set_target_properties(${name} PROPERTIES EXPORT_COMPILE_COMMANDS OFF)
  add_dependencies(each_source ${name}_each)
endfunction()

# For code that runs for moments only, such as screens and tests: optimising it takes longer than it ever saves, so
# only the build for players does, and lightly.
function(hc_compile_quickly name)
  target_compile_options(${name} PRIVATE $<IF:$<CONFIG:Release>,-O1,-O0>)
endfunction()

function(hc_library name)
  cmake_parse_arguments(ARG "ELEMENTS" "" "DEPENDS;EXCLUDE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS "${CMAKE_CURRENT_SOURCE_DIR}/*.cpp")
  foreach(folder ${ARG_EXCLUDE})
    # A pattern would misread folders such as "hero-club (1)".
    file(GLOB_RECURSE excluded CONFIGURE_DEPENDS "${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp")
    list(REMOVE_ITEM sources ${excluded})
  endforeach()
  if(sources)
    add_library(${name} STATIC)
    hc_batches(${name} ${sources})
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
  add_executable(${name})
  hc_batches(${name} ${sources})
  hc_compile_quickly(${name})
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
