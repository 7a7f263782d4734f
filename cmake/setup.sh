# Sourced by ./play and ./test: installs what a Debian machine lacks, and builds.

packages=(
  g++ cmake ninja-build ccache mold pkg-config python3
  libsdl2-dev libsdl2-image-dev libopenal-dev libvorbis-dev libfreetype-dev libharfbuzz-dev
  libegl1 libegl-mesa0 libgl1 libgl1-mesa-dri libgles2 libdecor-0-plugin-1-cairo
  libflatbuffers-dev flatbuffers-compiler
  zlib1g-dev libssl-dev libpugixml-dev openssl ca-certificates
  libgtest-dev libgmock-dev libbenchmark-dev libgmp-dev
  fonts-urw-base35 fonts-nanum fonts-tlwg-loma-otf fonts-wqy-microhei
)

stop() {
  printf '%s\n' "$@" >&2
  exit 1
}

# Each release has one Boost that is new enough.
boost() {
  local version
  for version in 1.81 1.83 1.88; do
    apt-cache show "libboost-json$version-dev" >/dev/null 2>&1 && break
  done
  echo "libboost$version-dev libboost-json$version-dev"
}

install_missing() {
  local installed missing=() package as_root=() size
  installed=" $(dpkg-query -W -f='${db:Status-Status}:${Package} ' "${packages[@]}" 'libboost-json*' 2>/dev/null || true)"
  for package in "${packages[@]}"; do
    [[ $installed == *" installed:$package "* ]] || missing+=("$package")
  done
  [[ $installed == *" installed:libboost-json"* ]] || missing+=($(boost))
  ((${#missing[@]})) || return 0

  ((EUID == 0)) || as_root=(sudo)
  "${as_root[@]}" apt-get update -qq || true  # one dead source, such as the installation DVD, need not matter
  size=$(LC_ALL=C apt-get install --assume-no --no-install-recommends "${missing[@]}" 2>/dev/null |
    sed -n 's/^Need to get \(.*\) of archives.*/\1/p') || true
  echo "Installing ${#missing[@]} packages${size:+, $size to fetch}: ${missing[*]}"
  echo "The first build takes some ten minutes more, later starts take a second."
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
  [[ $(ninja -C "$folder" -n "${@:2}") == *"no work to do"* ]] || ninja -C "$folder" "${@:2}"
}
