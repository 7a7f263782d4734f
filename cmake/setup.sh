# Sourced by ./play and ./test: installs what a Debian 12 machine lacks, and builds.

packages=(
  g++ cmake ninja-build ccache mold pkg-config python3
  libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libopenal-dev libvorbis-dev libfreetype-dev libharfbuzz-dev
  libegl1 libegl-mesa0 libgl1 libgl1-mesa-dri libgles2
  libboost1.81-dev libboost-json1.81-dev libflatbuffers-dev flatbuffers-compiler
  zlib1g-dev libssl-dev libpugixml-dev openssl ca-certificates
  libgtest-dev libgmock-dev libbenchmark-dev libgmp-dev
  fonts-urw-base35 fonts-nanum fonts-noto-core fonts-noto-cjk
)

stop() {
  printf '%s\n' "$@" >&2
  exit 1
}

install_missing() {
  local missing=() package as_root=()
  for package in "${packages[@]}"; do
    [[ $(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null) == installed ]] || missing+=("$package")
  done
  ((${#missing[@]})) || return 0

  echo "Installing: ${missing[*]}"
  ((EUID == 0)) || as_root=(sudo)
  "${as_root[@]}" apt-get update -qq || true  # one dead source, such as the installation DVD, need not matter
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" ||
    stop "" "The game can't be built yet: the packages above are missing. They are named as in Debian 12; this is" \
      "$(. /etc/os-release && echo "$PRETTY_NAME"). If you may not install them, ask someone who may to run" \
      "  apt-get install --no-install-recommends ${missing[*]}"
}

# build PRESET [TARGET...]
build() {
  local folder=$root/build/$1
  install_missing
  # A folder that was copied or moved with its checkout still builds the old place.
  grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$folder/CMakeCache.txt" || rm -rf "$folder"
  [[ -f $folder/build.ninja ]] || (cd "$root" && cmake --preset "$1" >/dev/null)
  ninja -C "$folder" "${@:2}"
}
