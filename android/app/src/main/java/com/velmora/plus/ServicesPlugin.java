package com.velmora.plus;

import android.net.Uri;
import android.util.Base64;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.plugin.util.HttpRequestHandler;
import java.io.ByteArrayInputStream;
import java.io.File;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.nio.file.Files;
import java.util.Iterator;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/** Sends the app's requests to the services, and returns the responses unchanged. */
@CapacitorPlugin(name = "Services")
public class ServicesPlugin extends Plugin {

    /** In milliseconds. The app gives up earlier and ignores the result. */
    private static final int LONGEST_SILENCE = 600_000;

    private final ExecutorService calls = Executors.newCachedThreadPool();

    /** The folder for bodies that are too large to pass to the web view as one text. */
    private File transfers;

    @Override
    public void load() {
        transfers = new File(getContext().getCacheDir(), "transfers");
        // Deletes files that remained because the app ended during a transfer.
        File[] left = transfers.listFiles();
        if (left != null) for (File file : left) file.delete();
    }

    @PluginMethod
    public void ask(PluginCall call) {
        calls.execute(() -> {
            try {
                HttpURLConnection connection = (HttpURLConnection) new URL(call.getString("url")).openConnection();
                send(call, connection);
                call.resolve(answerOf(connection, call.getString("answerFile")));
            } catch (IOException | RuntimeException failure) {
                call.reject(failure.toString());
            }
        });
    }

    private void send(PluginCall call, HttpURLConnection connection) throws IOException {
        connection.setConnectTimeout(LONGEST_SILENCE);
        connection.setReadTimeout(LONGEST_SILENCE);
        connection.setRequestMethod(call.getString("method"));
        JSObject headers = call.getObject("headers");
        for (Iterator<String> names = headers.keys(); names.hasNext();) {
            String name = names.next();
            connection.setRequestProperty(name, headers.getString(name));
        }
        String body = call.getString("body");
        String file = call.getString("bodyFile");
        if (body != null) {
            connection.setDoOutput(true);
            try (OutputStream output = connection.getOutputStream()) {
                output.write(Base64.decode(body, Base64.DEFAULT));
            }
        } else if (file != null) {
            File content = transfer(file);
            connection.setDoOutput(true);
            // Otherwise the whole file would be read into memory first.
            connection.setFixedLengthStreamingMode(content.length());
            try (OutputStream output = connection.getOutputStream()) {
                Files.copy(content.toPath(), output);
            }
        }
    }

    private JSObject answerOf(HttpURLConnection connection, String file) throws IOException {
        int status = connection.getResponseCode();
        try (InputStream content = status < 400 ? connection.getInputStream() : connection.getErrorStream()) {
            // A refusal may have no body.
            InputStream body = content != null ? content : new ByteArrayInputStream(new byte[0]);
            return new JSObject()
                .put("status", status)
                .put("type", textOf(connection.getContentType()))
                .put("date", textOf(connection.getHeaderField("Date")))
                .put("body", file != null ? keep(body, transfer(file)) : HttpRequestHandler.readStreamAsString(body));
        }
    }

    private String keep(InputStream content, File file) throws IOException {
        transfers.mkdirs();
        Files.copy(content, file.toPath());
        return Uri.fromFile(file).toString();
    }

    /** Only uses the name of a path, so that no other file of the app can be read or written. */
    private File transfer(String file) {
        return new File(transfers, new File(file).getName());
    }

    private static String textOf(String header) {
        return header != null ? header : "";
    }
}
