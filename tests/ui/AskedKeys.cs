/*
 * Searches C# sources for the text keys they ask for. The constructor compiles the files together
 * and sorts their calls by name; In then starts at the lookup methods' first parameters and walks
 * backwards. The two Follow methods call each other: one takes an expression apart, the other goes
 * from a symbol to the expressions that give it its value. The walk ends at a constant or at the
 * constant beginning of a joined text, which Add records with its place. A search serves one call
 * of In, since the visited symbols and found keys stay in its fields.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Banners.Tests.UI;

/// <param name="Key">Only its beginning when <paramref name="IsFamily"/>: the code puts a number or a name behind it.</param>
internal sealed record AskedKey(string Key, bool IsFamily, string Place);

/// <summary>
/// Finds the keys of texts in source code. A key is what reaches <c>getLocalStr</c> or <c>Texts.Find</c>: through any number
/// of parameters, constants, variables, choices and methods that return one.
/// </summary>
internal sealed class AskedKeys
{
    /// <summary>
    /// Compiled as a file of its own, so that sources relying on these namespaces without naming
    /// them still resolve.
    /// </summary>
    private const string Usings = "global using System; global using System.Linq; global using System.Collections.Generic;";

    private readonly CSharpCompilation code;
    private readonly ILookup<string, InvocationExpressionSyntax> calls;
    /// <summary>
    /// Symbols already visited. This ends the walk where methods or parameters feed each other in a
    /// circle.
    /// </summary>
    private readonly HashSet<ISymbol> followed = new(SymbolEqualityComparer.Default);
    private readonly List<AskedKey> keys = [];

    private AskedKeys(IEnumerable<(string Name, string Text)> files)
    {
        // Parsing in parallel does not promise the order of the files, so the order of the keys
        // found is not fixed either.
        var trees = files
            .Append((Name: "usings", Text: Usings))
            .AsParallel()
            .Select(file => CSharpSyntaxTree.ParseText(file.Text, path: file.Name))
            .ToList();
        string[] libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator);
        // Splits the file name at its dots: System.Linq.dll begins with System and is taken,
        // Banners.Engine.dll fits the second pattern, and Banners.Tests.dll fits neither.
        var known = libraries.Where(path =>
            Path.GetFileName(path).Split('.') is ["System", ..] or ["Banners", "Engine" or "Messages", _]
        );
        code = CSharpCompilation.Create("asked", trees, known.Select(path => MetadataReference.CreateFromFile(path)));
        calls = trees.SelectMany(tree => tree.GetRoot().DescendantNodes().OfType<InvocationExpressionSyntax>()).ToLookup(NameOf);
    }

    /// <summary>
    /// A call through the hook has no method whose parameter could be followed, so it is matched by
    /// its text in two spellings: with ?.Invoke, where the call is named Invoke, and with the !
    /// directly before the arguments.
    /// </summary>
    public static List<AskedKey> In(IEnumerable<(string Name, string Text)> files)
    {
        var search = new AskedKeys(files);
        search.FollowKeysOf("Banners.Engine.Texts", "Find");
        search.FollowKeysOf("Banners.Client.VelkLocalizationWrapper", "getLocalStr");
        // The framework asks through a hook.
        foreach (var call in search.calls["getLocalStr"].Concat(search.calls["Invoke"]))
            if (
                call.Parent is ConditionalAccessExpressionSyntax { Expression: var hook }
                    && $"{hook}" == "SysDelegate.getLocalStr"
                || $"{call.Expression}" == "SysDelegate.getLocalStr!"
            )
                search.Follow(call.ArgumentList.Arguments[0].Expression);
        return [.. search.keys.Distinct()];
    }

    private void FollowKeysOf(string type, string method)
    {
        // The pattern wants exactly one member of that name; an unknown type or an overloaded
        // method starts no search.
        if (code.GetTypeByMetadataName(type)?.GetMembers(method) is [IMethodSymbol found])
            Follow(found.Parameters[0]);
    }

    /// <summary>
    /// Takes the last name of the called expression, leaving type arguments out: a.Get&lt;B&gt;(x)
    /// gives Get and not B. A call without any name is filed under the empty string.
    /// </summary>
    private static string NameOf(InvocationExpressionSyntax call) =>
        call.Expression.DescendantNodesAndSelf(node => node is not TypeArgumentListSyntax)
            .OfType<SimpleNameSyntax>()
            .LastOrDefault()
            ?.Identifier.Text
        ?? "";

    private SemanticModel Model(SyntaxNode node) => code.GetSemanticModel(node.SyntaxTree);

    private void Follow(ExpressionSyntax? key)
    {
        if (key == null)
            return;
        var model = Model(key);
        // Constants come first because the compiler folds them: "a" + "b" is the whole key "ab"
        // and must not end up as a family beginning with "a".
        if (model.GetConstantValue(key).Value is string whole)
        {
            Add(whole, isFamily: false, key);
            return;
        }
        switch (key)
        {
            case ConditionalExpressionSyntax choice:
                Follow(choice.WhenTrue);
                Follow(choice.WhenFalse);
                break;
            case SwitchExpressionSyntax choice:
                foreach (var arm in choice.Arms)
                    Follow(arm.Expression);
                break;
            case BinaryExpressionSyntax either when either.IsKind(SyntaxKind.CoalesceExpression):
                Follow(either.Left);
                Follow(either.Right);
                break;
            // Only the constant left side is known: "task_" + id is recorded as the family
            // "task_". The interpolated $"task_{id}" below gives the same.
            case BinaryExpressionSyntax joined when model.GetConstantValue(joined.Left).Value is string start:
                Add(start, isFamily: true, key);
                break;
            case InterpolatedStringExpressionSyntax { Contents: [InterpolatedStringTextSyntax start, ..] }:
                Add(start.TextToken.ValueText, isFamily: true, key);
                break;
            case ParenthesizedExpressionSyntax inner:
                Follow(inner.Expression);
                break;
            // Names, member accesses and calls have no text of their own; the search goes on from
            // the symbol they refer to.
            default:
                if (model.GetSymbolInfo(key).Symbol is { } source)
                    Follow(source);
                break;
        }
    }

    private void Follow(ISymbol source)
    {
        // Different constructions of one generic method count as the same symbol here, and Calls
        // compares in the same way.
        source = source.OriginalDefinition;
        if (!followed.Add(source))
            return;
        // A parameter gets its value from the callers. The lookup by name narrows the calls down
        // cheaply before the semantic model confirms which method is meant.
        if (source is IParameterSymbol { ContainingSymbol: IMethodSymbol method } parameter)
            foreach (var call in calls[method.Name].Where(call => Calls(call, method)))
                Follow(ArgumentFor(parameter, call));
        // A parameter's default value is found here as well. Symbols from referenced libraries
        // have no source, so the walk ends at them.
        foreach (var declaration in source.DeclaringSyntaxReferences.Select(reference => reference.GetSyntax()))
        foreach (var value in ValuesOf(declaration))
            Follow(value);
    }

    private bool Calls(InvocationExpressionSyntax call, IMethodSymbol method) =>
        SymbolEqualityComparer.Default.Equals(Model(call).GetSymbolInfo(call).Symbol?.OriginalDefinition, method);

    /// <summary>
    /// A named argument is matched by name, any other by position. If the argument is left out the
    /// result is null, which Follow ignores, and the default value comes from ValuesOf.
    /// </summary>
    private static ExpressionSyntax? ArgumentFor(IParameterSymbol parameter, InvocationExpressionSyntax call) =>
        call
            .ArgumentList.Arguments.Where(
                (argument, i) =>
                    argument.NameColon is { } named ? named.Name.Identifier.Text == parameter.Name : i == parameter.Ordinal
            )
            .FirstOrDefault()
            ?.Expression;

    /// <summary>
    /// Gives the expressions a declaration takes its value from. For "x is { } name" that is x, and
    /// for a method with a body it is what each return statement hands back.
    /// </summary>
    private static IEnumerable<ExpressionSyntax?> ValuesOf(SyntaxNode declaration) =>
        declaration switch
        {
            ParameterSyntax parameter => [parameter.Default?.Value],
            VariableDeclaratorSyntax variable => [variable.Initializer?.Value],
            SingleVariableDesignationSyntax { Parent.Parent: IsPatternExpressionSyntax test } => [test.Expression],
            PropertyDeclarationSyntax property => [property.ExpressionBody?.Expression],
            MethodDeclarationSyntax { ExpressionBody: { } body } => [body.Expression],
            MethodDeclarationSyntax method => method
                .DescendantNodes()
                .OfType<ReturnStatementSyntax>()
                .Select(end => end.Expression),
            _ => [],
        };

    private void Add(string key, bool isFamily, SyntaxNode at)
    {
        // An empty beginning would make a family that fits every key. Roslyn counts lines from
        // zero, hence the + 1.
        if (key != "")
            keys.Add(new(key, isFamily, $"{at.SyntaxTree.FilePath}:{at.GetLocation().GetLineSpan().StartLinePosition.Line + 1}"));
    }
}
