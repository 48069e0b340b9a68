# Options of the compiler and the linker. docs/building.md tells why they are as they are.
add_compile_options(-Wall -Wextra -Wpedantic -Wshadow $<$<CXX_COMPILER_ID:Clang>:-Wcomma>
                    -Wno-missing-field-initializers -g1 -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
if(WERROR)
  add_compile_options(-Werror)
endif()
if(SANITIZE)
  add_compile_options(-fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=undefined)
  add_link_options(-fsanitize=address,undefined)
else()
  add_compile_options(-O2 -DNDEBUG)
endif()

if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
  add_compile_options(-fdebug-compilation-dir=.
                      -Wno-deprecated-declarations)  # raised inside std::stable_sort of libstdc++ 12
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/compile ${CMAKE_SOURCE_DIR})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()
# Thin archives name their objects instead of copying them.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcTP <TARGET> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qTP <TARGET> <OBJECTS>")

# Precompiles cmake/precompiled/<header>.h for the target. It is named without its folder, so that the compiler
# cache sees the same text in every work tree.
function(precompile target header)
  target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR}/cmake)
  target_precompile_headers(${target} PRIVATE <precompiled/${header}.h>)
endfunction()
