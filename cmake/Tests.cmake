# The programs of the tests and the benchmarks.

file(GLOB_RECURSE harness_sources CONFIGURE_DEPENDS tests/harness/*.cpp)
list(FILTER harness_sources EXCLUDE REGEX "/main\\.cpp$")
add_library(harness STATIC ${harness_sources})
target_include_directories(harness PUBLIC tests/harness cmake)
target_link_libraries(harness PUBLIC ${whole_client} ${whole_standin} schema_compiler GTest::gmock GTest::gtest)
precompile(harness tests)

# The tests' own code is watched less closely than the client's, and so compiles faster.
function(test_objects name)
  add_library(${name} OBJECT EXCLUDE_FROM_ALL ${ARGN})
  target_link_libraries(${name} PUBLIC harness)
  target_compile_options(${name} PRIVATE $<$<BOOL:${SANITIZE}>:-fno-sanitize=undefined>)
endfunction()

test_objects(test_main tests/harness/main.cpp)
precompile(test_main tests)

# `tests` holds all tests; `tests.app.modules.Login` only those in and below tests/app/modules/Login.
file(GLOB_RECURSE test_sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} tests/*.cpp)
list(FILTER test_sources EXCLUDE REGEX "^tests/harness/")
foreach(source ${test_sources})
  cmake_path(GET source PARENT_PATH folder)
  string(REPLACE / . objects objects/${folder})
  if(TARGET ${objects})
    target_sources(${objects} PRIVATE ${source})
    continue()
  endif()
  test_objects(${objects} ${source})
  target_precompile_headers(${objects} REUSE_FROM test_main)
  while(folder)
    string(REPLACE / . program ${folder})
    if(NOT TARGET ${program})
      add_executable(${program} EXCLUDE_FROM_ALL)
      target_link_libraries(${program} PRIVATE test_main)
    endif()
    target_link_libraries(${program} PRIVATE ${objects})
    cmake_path(GET folder PARENT_PATH folder)
  endwhile()
endforeach()

# Every file of bench/ measures one thing beside a yardstick.
file(GLOB_RECURSE bench_sources CONFIGURE_DEPENDS bench/*.cpp)
add_executable(bench EXCLUDE_FROM_ALL ${bench_sources})
target_link_libraries(bench PRIVATE harness benchmark::benchmark benchmark::benchmark_main)
precompile(bench client)
