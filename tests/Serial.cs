// The world, its clock and its managers exist once in a process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
