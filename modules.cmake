# The modules of the project from the ground up, each with all that it may include.

module(engine/core PkgConfig::LIBRARIES)
module(engine/input engine/core)
module(engine/platform engine/core engine/input PkgConfig::LIBRARIES)
module(engine/scene engine/core)
module(engine/routine engine/scene)
module(engine/assets engine/scene engine/platform PkgConfig::LIBRARIES)
module(engine/physics engine/scene PkgConfig::LIBRARIES)
module(engine/graphics engine/assets engine/platform PkgConfig::LIBRARIES)
module(engine/animation engine/assets engine/graphics)
module(engine/audio engine/assets PkgConfig::LIBRARIES)
module(engine/ui engine/graphics engine/animation engine/input PkgConfig::IMGUI)
module(engine engine/routine engine/physics engine/animation engine/audio engine/ui)

module(game/foundation engine/routine engine/animation engine/physics engine/ui)
module(game/config game/foundation game/app game/texts)
module(game/texts game/config game/app)
module(game/app game/config game/texts engine/audio)
module(game/resources game/app)
module(game/render game/resources)
module(game/data game/resources PkgConfig::LIBRARIES)
module(game/ui game/data)
module(game/ui/menu game/ui game/render game/track)
module(game/track game/runner game/skills)
module(game/runner game/track game/skills game/render game/ui)
module(game/skills game/runner game/track)
module(game/debug game/runner game/ui)
module(game/gallery engine game/app)

# The whole game, for the program and the packer.
module(game engine game/resources game/render game/data game/ui game/ui/menu game/track game/runner game/skills game/debug game/gallery)

module(tools/packer engine/graphics game/track PkgConfig::PACKER)
