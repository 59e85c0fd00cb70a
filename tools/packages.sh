# The Debian packages that the project needs. Used by tools/build.sh.

game_packages=(
    clang-19 lld-19 libstdc++-12-dev cmake ninja-build pkg-config dpkg-dev file
    libsdl2-dev libgles-dev libegl-mesa0 libgl1-mesa-dri libimgui-dev libstb-dev
    libfreetype-dev libharfbuzz-dev libicu-dev libpng-dev libjpeg-dev
    libopenal-dev libvorbis-dev libogg-dev libbullet-dev libglm-dev
    libcurl4-openssl-dev libssl-dev libpugixml-dev libfmt-dev libdeflate-dev tzdata ca-certificates
    libyaml-cpp-dev librsvg2-dev libcairo2-dev libebur128-dev
    fonts-quicksand fonts-comfortaa fonts-noto-core fonts-motoya-l-maruberi fonts-wqy-microhei
)

test_packages=(libgtest-dev libgmock-dev libbenchmark-dev libclang-rt-19-dev llvm-19 clang-format-19)
