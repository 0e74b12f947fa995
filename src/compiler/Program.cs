Console.WriteLine("compiler");
