# The structs of the wires, written by schemac from the texts in schema/. What comes out the same is left alone, so a
# change to one text builds only what names it.
file(GLOB schemac_sources CONFIGURE_DEPENDS tools/schemac/*.cpp)
list(FILTER schemac_sources EXCLUDE REGEX "/main\\.cpp$")
add_library(schema_compiler STATIC ${schemac_sources})
target_include_directories(schema_compiler INTERFACE tools)
precompile(schema_compiler standard)
add_executable(schemac tools/schemac/main.cpp)
target_link_libraries(schemac PRIVATE schema_compiler)

file(GLOB_RECURSE texts RELATIVE ${CMAKE_SOURCE_DIR}/schema CONFIGURE_DEPENDS schema/*.schema)
set(out ${CMAKE_BINARY_DIR}/schema)
set(written ${out}/files.cpp)
foreach(text ${texts})
  string(REPLACE ".schema" "" name ${text})
  list(APPEND written ${out}/${name}.h ${out}/${name}.cpp)
endforeach()
# Removing a text changes none of the others, but it changes this list.
file(CONFIGURE OUTPUT schema-texts CONTENT "${texts}")
list(TRANSFORM texts PREPEND ${CMAKE_SOURCE_DIR}/schema/)
add_custom_command(OUTPUT ${written} COMMAND schemac ${CMAKE_SOURCE_DIR}/schema ${out}
                   DEPENDS schemac ${texts} ${CMAKE_BINARY_DIR}/schema-texts COMMENT "Compiling the schema" VERBATIM)
# Nearly all of it is tables; with sanitisers they would take three times as long to build.
add_library(schema_types OBJECT ${written})
target_compile_options(schema_types PRIVATE -fno-sanitize=all)
target_include_directories(schema_types PUBLIC ${CMAKE_BINARY_DIR})
target_link_libraries(schema_types PUBLIC engine)
target_precompile_headers(schema_types PRIVATE <engine/net/RecordType.h>)

file(GLOB sources CONFIGURE_DEPENDS src/proto/*.cpp src/RMIEngine/*.cpp)
add_library(schema STATIC ${sources} $<TARGET_OBJECTS:schema_types>)
target_include_directories(schema PUBLIC ${CMAKE_BINARY_DIR})
target_link_libraries(schema PUBLIC engine)
precompile(schema standard)
