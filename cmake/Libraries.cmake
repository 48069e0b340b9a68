# What the engine layer takes from the system, under one name.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
pkg_check_modules(SDL REQUIRED IMPORTED_TARGET sdl2 libpng libjpeg SDL2_mixer freetype2)
pkg_check_modules(NET REQUIRED IMPORTED_TARGET libcurl openssl)
pkg_check_modules(DATA REQUIRED IMPORTED_TARGET sqlite3 libzip)
pkg_check_modules(HTTPLIB REQUIRED IMPORTED_TARGET cpp-httplib)
find_package(pugixml REQUIRED)

add_library(engine_libraries INTERFACE)
target_link_libraries(engine_libraries INTERFACE PkgConfig::SDL PkgConfig::NET PkgConfig::DATA pugixml Threads::Threads)
