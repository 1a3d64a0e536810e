# The same small jobs on another engine, to measure ours against in one run: bench/run shows both.
extends SceneTree

func report(name, started, count, per_loop):
	print(name, ": ", stepify((OS.get_ticks_usec() - started) * 1000.0 / count - per_loop, 1), " ns")

func tree(children):
	var root = Spatial.new()
	for i in range(children):
		var child = Spatial.new()
		child.name = "Child%d" % i
		root.add_child(child)
		child.owner = root
	return root

func _init():
	var n = 100000
	var t = OS.get_ticks_usec()
	for i in range(n): pass
	var loop = (OS.get_ticks_usec() - t) * 1000.0 / n

	# Copy a template of 6 nodes and free the copy.
	var template = PackedScene.new()
	template.pack(tree(5))
	t = OS.get_ticks_usec()
	for i in range(n): template.instance().free()
	report("copy and free 6 nodes", t, n, loop)

	# Move a node with 100 children, then read the world place of the last one.
	var moved = tree(100)
	get_root().add_child(moved)
	var last = moved.get_child(99)
	t = OS.get_ticks_usec()
	for i in range(n):
		moved.translation = Vector3(i, 0, 0)
		last.global_transform
	report("move a parent of 100, read one child", t, n, loop)

	# Cast a ray through 1,000 boxes that stand along z.
	for i in range(1000):
		var body = StaticBody.new()
		var shape = CollisionShape.new()
		shape.shape = BoxShape.new()
		body.add_child(shape)
		body.translation = Vector3(0, 0, i * 6)
		get_root().add_child(body)
	yield(self, "physics_frame")
	yield(self, "physics_frame")
	var space = get_root().world.direct_space_state
	t = OS.get_ticks_usec()
	var hits = 0
	for i in range(n):
		if space.intersect_ray(Vector3(0, 5, i % 6000), Vector3(0, -5, i % 6000)): hits += 1
	report("ray among 1,000 boxes (%d hits)" % hits, t, n, loop)
	quit()
